"""Shows the shipped files as the game draws them: palette x baked shade x light, nothing else."""
import json
import math
import struct
from pathlib import Path

import bpy
import numpy as np
from mathutils import Matrix, Quaternion, Vector

from palette import HEIGHT, linear

ASSETS = Path(__file__).resolve().parents[2] / 'assets' / 'models'

# Where the light comes from (game axes) and its linear colour; the fill reaches everything.
KEY = (-.5, .72, -1), [1.12 * c for c in linear('yellow/white/white/white')]
EDGE = (.8, .35, .55), [.55 * c for c in linear('sky/purple')]
FILL = [.62 * c for c in linear('dim/dim/sky')]


def read(name, cache={}):
    """The nodes of a file: index -> (json, [(pass, positions, normals, uvs, tones, triangles)])."""
    if name in cache:
        return cache[name]
    data = (ASSETS / f'{name}.glb').read_bytes()
    size = struct.unpack('<I', data[12:16])[0]
    head, body = json.loads(data[20:20 + size]), data[28 + size:]

    def array(index):
        item = head['accessors'][index]
        kind = {5120: 'i1', 5121: 'u1', 5123: '<u2', 5125: '<u4', 5126: '<f4'}[item['componentType']]
        wide = {'SCALAR': 1, 'VEC2': 2, 'VEC3': 3, 'VEC4': 4}[item['type']]
        view = head['bufferViews'][item['bufferView']]
        stored = view.get('byteStride', wide)   # bytes come in fours
        rows = np.frombuffer(body, kind, item['count'] * stored, view['byteOffset']).reshape(-1, stored)[:, :wide]
        return rows / np.float32(np.iinfo(kind).max) if item.get('normalized') else rows

    meshes = []
    for mesh in head.get('meshes', []):
        parts = []
        for p in mesh['primitives']:
            a = p['attributes']
            spots = array(a['POSITION'])
            parts.append((head['materials'][p['material']]['name'], spots, array(a['NORMAL']), array(a['TEXCOORD_0']),
                          4 * array(a['COLOR_0']) ** 2 if 'COLOR_0' in a else np.ones((len(spots), 3), '<f4'),
                          array(p['indices']).reshape(-1, 3)))
        meshes.append(parts)
    cache[name] = head, meshes, array
    return cache[name]


def triangles(name):
    head, meshes, _ = read(name)
    return sum(len(p[5]) for n in head['nodes'] if 'mesh' in n for p in meshes[n['mesh']])


def parts(name):
    head, meshes, _ = read(name)
    return sum(len(meshes[n['mesh']]) for n in head['nodes'] if 'mesh' in n)


def pose(name, clip, time):
    """Node transforms of a clip at a moment (seconds): index -> {path: value}."""
    head, _, array = read(name)
    out = {}
    for item in head.get('animations', []):
        if item['name'] != clip:
            continue
        for channel in item['channels']:
            sampler = item['samplers'][channel['sampler']]
            stamps, values = array(sampler['input'])[:, 0], array(sampler['output'])
            t = time % stamps[-1]
            k = min(int(np.searchsorted(stamps, t, 'right')) - 1, len(stamps) - 2)
            s = (t - stamps[k]) / (stamps[k + 1] - stamps[k])
            out.setdefault(channel['target']['node'], {})[channel['target']['path']] = \
                values[k] * (1 - s) + values[k + 1] * s
    return out


def material(kind, row):
    name = f'{kind} {row}'
    mat = bpy.data.materials.get(name)
    if mat:
        return mat
    mat = bpy.data.materials.new(name)
    mat.use_nodes = True
    nodes, links = mat.node_tree.nodes, mat.node_tree.links
    nodes.clear()

    def node(kind, *inputs, **fields):
        n = nodes.new('ShaderNode' + kind)
        for key, value in fields.items():
            setattr(n, key, value)
        for k, value in enumerate(inputs):
            if hasattr(value, 'links'):
                links.new(value, n.inputs[k])
            elif value is not None:
                n.inputs[k].default_value = value
        return n

    def times(a, b):
        return node('VectorMath', a, b, operation='MULTIPLY').outputs[0]

    uv = node('VectorMath', node('UVMap').outputs[0], (0, -row / HEIGHT, 0), operation='ADD').outputs[0]
    strip = bpy.data.images.load(str(ASSETS / 'palette.png'), check_existing=True)
    colour = node('TexImage', uv, image=strip, interpolation='Closest').outputs[0]
    if kind == 'palette':
        normal = node('NewGeometry').outputs['Normal']
        light = None
        for towards, shine in (KEY, EDGE):
            x, y, z = towards
            facing = node('VectorMath', normal, Vector((x, z, y)).normalized()[:], operation='DOT_PRODUCT').outputs[1]
            facing = node('Math', facing, 0, operation='MAXIMUM').outputs[0]
            lit = times(facing, tuple(shine))
            light = node('VectorMath', lit, light or tuple(FILL), operation='ADD').outputs[0]
        colour = times(times(colour, node('Attribute', attribute_name='tone').outputs['Color']), light)
    elif kind == 'sprite_add':
        # The game adds to the finished picture, where faint light counts for more.
        colour = node('Gamma', times(colour, node('Attribute', attribute_name='tone').outputs['Color']), .75).outputs[0]
    shine = node('Emission', colour)
    out = node('OutputMaterial')
    if kind in ('sprite_add', 'glass'):
        shine = node('AddShader', shine.outputs[0], node('BsdfTransparent').outputs[0])
    links.new(shine.outputs[0], out.inputs[0])
    return mat


def mesh(name, index, row):
    key = f'{name} {index} {row}'
    if key in bpy.data.meshes:
        return bpy.data.meshes[key]
    spots, normals, uvs, tones, faces, kinds, start = [], [], [], [], [], [], 0
    for kind, p, n, uv, tone, triangle in read(name)[1][index]:
        spots.append(p)
        normals.append(n)
        uvs.append(uv)
        tones.append(tone)
        faces.append(triangle + start)
        kinds += [kind] * len(triangle)
        start += len(p)
    spots, normals, uvs, tones, faces = map(np.concatenate, (spots, normals, uvs, tones, faces))
    out = bpy.data.meshes.new(key)
    out.from_pydata(np.stack([spots[:, 0], -spots[:, 2], spots[:, 1]], 1).tolist(), [], faces.tolist())
    order = sorted(set(kinds))
    for kind in order:
        out.materials.append(material(kind, row))
    out.polygons.foreach_set('material_index', [order.index(k) for k in kinds])
    flat = faces.ravel()
    layer = out.uv_layers.new()
    layer.data.foreach_set('uv', (uvs[flat] * (1, -1) + (0, 1)).astype('f4').ravel())
    tone = out.attributes.new('tone', 'FLOAT_COLOR', 'POINT')
    tone.data.foreach_set('color', np.concatenate([tones, np.ones((len(tones), 1))], 1).astype('f4').ravel())
    out.polygons.foreach_set('use_smooth', [True] * len(faces))
    out.use_auto_smooth = True
    out.normals_split_custom_set(np.stack([normals[:, 0], -normals[:, 2], normals[:, 1]], 1)[flat].tolist())
    return out


def show(name, x=0, y=0, z=0, turn=0, size=1, row=0, clip=None, time=0, hide=(), only=None, hold=None, tip=0):
    """Stands a model into the picture, in game axes; hold: a model put on its Cargo anchor;
    tip: turned in the picture's plane, to the left."""
    head, _, _ = read(name)
    moves = pose(name, clip, time) if clip else {}
    root = Matrix.Translation((x, z, y)) @ Matrix.Rotation(math.radians(-tip), 4, 'Y') @ Matrix.Rotation(
        math.radians(turn), 4, 'Z') @ Matrix.Scale(size, 4)
    up = Matrix(((1, 0, 0, 0), (0, 0, -1, 0), (0, 1, 0, 0), (0, 0, 0, 1)))      # glTF's axes to Blender's

    def visit(index, base):
        node = head['nodes'][index]
        if node['name'] in hide:
            return
        now = moves.get(index, {})
        at = now.get('translation', node.get('translation', (0, 0, 0)))
        q = now.get('rotation', node.get('rotation', (0, 0, 0, 1)))
        s = now.get('scale', node.get('scale', (1, 1, 1)))
        here = base @ Matrix.LocRotScale(Vector(at), Quaternion((q[3], *q[:3])).normalized(), Vector(s))
        if 'mesh' in node and (only is None or node['name'] in only):
            ob = bpy.data.objects.new(node['name'], mesh(name, node['mesh'], row))
            bpy.context.scene.collection.objects.link(ob)
            ob.matrix_world = root @ up @ here @ up.inverted()
        if hold and node['name'] == 'Cargo':
            other = read(hold)[0]['nodes'][0]
            ob = bpy.data.objects.new(hold, mesh(hold, other['mesh'], 0))
            bpy.context.scene.collection.objects.link(ob)
            ob.matrix_world = root @ up @ here @ up.inverted()
        for child in node.get('children', []):
            visit(child, here)

    visit(0, Matrix())
