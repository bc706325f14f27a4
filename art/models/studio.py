"""Scenes, lamps and cameras for pictures, and models in fine materials for pictures of single things."""
import math
import os

import bpy
import numpy as np
from mathutils import Vector

from bake import normals
from palette import linear


def material(hue):
    """Matte by default; 'teal*' glows, 'glass' is the dark gloss of visors and windows."""
    if hue in bpy.data.materials:
        return bpy.data.materials[hue]
    mat = bpy.data.materials.new(hue)
    mat.use_nodes = True
    shader = mat.node_tree.nodes['Principled BSDF'].inputs
    glass = hue == 'glass'
    rgb = (*linear('night/indigo' if glass else hue), 1)
    shader['Base Color'].default_value = rgb
    shader['Roughness'].default_value = .12 if glass else .5
    shader['Specular'].default_value = .8 if glass else .3
    if hue.endswith('*'):
        shader['Emission'].default_value = rgb
        shader['Emission Strength'].default_value = 1.0
        shader['Base Color'].default_value = (0, 0, 0, 1)
        shader['Specular'].default_value = 0
    return mat


def build(model):
    """One mesh of a model, for Cycles."""
    verts = np.array(model.verts, float)
    mesh = bpy.data.meshes.new(model.name)
    mesh.from_pydata(verts[:, [0, 2, 1]].tolist(), [], [f[::-1] for f in model.faces])
    names = sorted(set(model.hues))
    for name in names:
        mesh.materials.append(material(name))
    mesh.polygons.foreach_set('material_index', [names.index(h) for h in model.hues])
    if model.smooth:
        corners = [n[[0, 2, 1]] for ring in normals(verts, model.faces)[0] for n in ring[::-1]]
        mesh.polygons.foreach_set('use_smooth', [True] * len(model.faces))
        mesh.use_auto_smooth = True
        mesh.normals_split_custom_set(corners)
    mesh.update()
    return mesh


def place(model, x=0, y=0, z=0, turn=0, size=1):
    """Puts a model into the scene; a mesh is shared by all its places."""
    mesh = getattr(model, 'mesh', None) or build(model)
    model.mesh = mesh
    ob = bpy.data.objects.new(model.name, mesh)
    ob.location, ob.rotation_euler, ob.scale = (x, z, y), (0, 0, math.radians(turn)), (size,) * 3
    bpy.context.scene.collection.objects.link(ob)
    return ob


def new_scene(width, height, samples, scale=100):
    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene = bpy.context.scene
    scene.render.engine = 'CYCLES'
    scene.cycles.samples = samples
    scene.cycles.use_denoising = False
    scene.cycles.max_bounces, scene.cycles.transparent_max_bounces = 4, 64
    scene.cycles.sample_clamp_indirect = 3
    scene.cycles.caustics_reflective = scene.cycles.caustics_refractive = False
    scene.render.resolution_x, scene.render.resolution_y = width, height
    scene.render.resolution_percentage = scale
    scene.view_settings.view_transform = 'Standard'
    return scene


def aim(ob, towards):
    """Points a lamp or camera along a direction in game axes."""
    x, y, z = towards
    ob.rotation_euler = Vector((x, z, y)).to_track_quat('-Z', 'Y').to_euler()


def light(kind, hue, power, at=(0, 0, 0), towards=(0, -1, 0), size=1.0):
    data = bpy.data.lights.new(kind, kind)
    data.energy, data.color = power, linear(hue)
    if kind == 'SUN':
        data.angle = size
    elif kind == 'AREA':
        data.size = size
    else:
        data.shadow_soft_size = size
    ob = bpy.data.objects.new(kind, data)
    ob.location = (at[0], at[2], at[1])
    aim(ob, towards)
    bpy.context.scene.collection.objects.link(ob)
    return ob


def camera(x, y, z, field=45, towards=(0, 0, 1)):
    """The field of view is the upright one, as in the game."""
    data = bpy.data.cameras.new('camera')
    data.sensor_fit, data.angle, data.clip_end = 'VERTICAL', math.radians(field), 2000
    ob = bpy.data.objects.new('camera', data)
    ob.location = (x, z, y)
    aim(ob, towards)
    bpy.context.scene.collection.objects.link(ob)
    bpy.context.scene.camera = ob


def sky(ramp, fill, power):
    """An upright gradient for the eye ((height, colour) pairs), an even cool fill for the light."""
    world = bpy.data.worlds.new('sky')
    bpy.context.scene.world = world
    world.use_nodes = True
    nodes, links = world.node_tree.nodes, world.node_tree.links
    out, seen = nodes['World Output'], nodes['Background']
    lit, mix = nodes.new('ShaderNodeBackground'), nodes.new('ShaderNodeMixShader')
    path, where, split, blend = (nodes.new('ShaderNode' + n) for n in ('LightPath', 'TexCoord', 'SeparateXYZ',
                                                                       'ValToRGB'))
    lit.inputs[0].default_value, lit.inputs[1].default_value = (*linear(fill), 1), power
    steps = blend.color_ramp.elements
    while len(steps) < len(ramp):
        steps.new(.5)
    for step, (height, hue) in zip(steps, ramp):
        step.position, step.color = height, (*linear(hue), 1)
    links.new(where.outputs['Window'], split.inputs[0])
    links.new(split.outputs['Y'], blend.inputs[0])
    links.new(blend.outputs[0], seen.inputs[0])
    links.new(path.outputs['Is Camera Ray'], mix.inputs[0])
    links.new(lit.outputs[0], mix.inputs[1])
    links.new(seen.outputs[0], mix.inputs[2])
    links.new(mix.outputs[0], out.inputs[0])


def halo(hue, x, y, z, r, power=.5, flat=1):
    """A soft additive spot around a lamp (in the game: one sprite)."""
    name = f'halo {hue} {power}'
    mat = bpy.data.materials.get(name)
    if not mat:
        mat = bpy.data.materials.new(name)
        mat.use_nodes = True
        nodes, links = mat.node_tree.nodes, mat.node_tree.links
        nodes.remove(nodes['Principled BSDF'])
        where, fall, curve, shine, clear, both = (nodes.new('ShaderNode' + n) for n in (
            'TexCoord', 'TexGradient', 'Math', 'Emission', 'BsdfTransparent', 'AddShader'))
        fall.gradient_type, curve.operation, curve.inputs[1].default_value = 'SPHERICAL', 'POWER', 2.2
        scale = nodes.new('ShaderNodeMath')
        scale.operation, scale.inputs[1].default_value = 'MULTIPLY', power
        shine.inputs[0].default_value = (*linear(hue), 1)
        links.new(where.outputs['Object'], fall.inputs[0])
        links.new(fall.outputs['Fac'], curve.inputs[0])
        links.new(curve.outputs[0], scale.inputs[0])
        links.new(scale.outputs[0], shine.inputs[1])
        links.new(shine.outputs[0], both.inputs[0])
        links.new(clear.outputs[0], both.inputs[1])
        links.new(both.outputs[0], nodes['Material Output'].inputs[0])
    mesh = bpy.data.meshes.new('halo')
    mesh.from_pydata([(-1, 0, -1), (1, 0, -1), (1, 0, 1), (-1, 0, 1)], [], [[0, 1, 2, 3]])
    mesh.materials.append(mat)
    ob = bpy.data.objects.new('halo', mesh)
    depth = z + .003 * len(bpy.data.meshes)     # no two in one plane
    ob.location, ob.scale = (x, depth, y), (r, r, r * flat)
    ob.visible_diffuse = ob.visible_glossy = ob.visible_shadow = ob.visible_transmission = False
    bpy.context.scene.collection.objects.link(ob)


def sunlight():
    """The light of every picture: warm key from the upper left, cool rim from behind."""
    light('SUN', 'yellow/white/white/white', 3.3, towards=(.5, -.72, 1), size=.12)
    light('SUN', 'sky/purple', 1.6, towards=(-.8, -.35, -.55), size=.1)


def shoot(path):
    bpy.context.scene.render.filepath = os.path.abspath(path)
    bpy.ops.render.render(write_still=True)
