-- What the players' devices keep here. Runs at every start, one server at a time, while others may be at work: nothing
-- here waits for a table that a nightly copy reads, or else all calls would wait behind it.
create schema if not exists game;
-- Parse's tables are where a copy has brought them, whatever the database's user was called there.
do $$
  declare place constant text := coalesce((select min(schemaname) from pg_tables where tablename = '_SCHEMA'), 'game');
  begin
    execute format('alter role current_user in database %I set search_path = %I', current_database(), place);
    perform set_config('search_path', place, false);
  end $$;
do $$ begin
  if to_regclass('game.object') is null then
    create table game.object (
      path text primary key, owner text not null, data bytea not null,
      keys jsonb not null, created bigint not null, updated bigint not null);
    alter table game.object alter column data set storage external;
    create index object_owner on game.object (owner);
  end if;
end $$;
create table if not exists game.word (
  account text primary key, word text not null unique, sealed text not null, ends timestamptz not null);
create table if not exists game.event (
  received timestamptz not null default now(), account text not null, player jsonb not null, events jsonb not null);
create index if not exists event_received on game.event (received);
create table if not exists game.event_before (like game.event including all);
create unlogged table if not exists game.spent (what text primary key, ends timestamptz not null, amount bigint not null);

-- Friends: members of a group have the same word. One salt hides the words.
create table if not exists game.salt (single boolean primary key default true check (single), salt text not null);
create table if not exists game.member (
  player text primary key, name text not null, word text not null, since timestamptz not null default now());
create index if not exists member_word on game.member (word);
create table if not exists game.score (
  player text references game.member on delete cascade, board text, score bigint not null,
  primary key (player, board));
create table if not exists game.achievement (
  player text references game.member on delete cascade, id smallint, primary key (player, id));

-- Counts what somebody does within a time that begins with the first of it; gives the sum so far. A time that ends well
-- after a new one was begun by a clock that was ahead, and doesn't count.
create or replace function game.spend(its_name text, seconds int, more bigint) returns bigint language plpgsql as $$
  declare
    new_end constant timestamptz := now() + make_interval(secs => seconds);
    latest constant timestamptz := new_end + interval '1 minute'; -- calls that come together may overtake each other
    sum bigint;
  begin
    insert into game.spent as old values (its_name, new_end, more)
    on conflict (what) do update set
      amount = case when old.ends between now() and latest then old.amount else 0 end + excluded.amount,
      ends = case when old.ends between now() and latest then old.ends else new_end end
    returning amount into sum;
    return sum;
  end $$;

-- Keeps what the games report. Half of the room is for the latest: once it is full, the half before that goes, unless
-- a copy reads it just then.
create or replace function game.keep_events(account text, player jsonb, events jsonb, room bigint) returns void
language plpgsql as $$
  begin
    if pg_total_relation_size('game.event') > room / 2 then
      begin
        set local lock_timeout = '0.1s';
        lock table game.event in access exclusive mode;
        if pg_total_relation_size('game.event') > room / 2 then
          drop table game.event_before;
          alter table game.event rename to event_before;
          create table game.event (like game.event_before including all);
        end if;
      exception when lock_not_available then
        null;
      end;
    end if;
    insert into game.event (account, player, events) values ($1, $2, $3);
  end $$;

-- What the games have reported, event by event.
create or replace function game.reports() returns table (received timestamptz, account text, player jsonb, event jsonb)
language plpgsql stable as $$
  begin
    return query select part.received, part.account, part.player, jsonb_array_elements(part.events)
      from (select * from game.event_before union all select * from game.event) as part;
  end $$;

-- Removes a player with all that is kept of him.
create or replace function game.forget(its_player text) returns void language plpgsql as $$
  begin
    delete from "_Session" where "user" = its_player;
    delete from "_User" where "objectId" = its_player;
    if not found then
      raise warning 'Nobody has the ID %.', its_player;
    end if;
    delete from game.word where account = its_player;
    delete from game.member where player = its_player;
    delete from game.object where owner = its_player;
    delete from game.event where account = its_player;
    delete from game.event_before where account = its_player;
    delete from game.spent where what like '% ' || its_player;
  end $$;

-- Writes an object if its owner has room for it and it is as the writer last knew it (`expected`: the update time
-- that he knows, 0 for "there is none yet", null for "whatever is there"). One of his uploads after the other.
-- Of the saves that he has given up the oldest make room. Update times only ever grow, also when the clock is set back.
create or replace function game.put(
  its_path text, its_owner text, its_data bytea, its_keys jsonb, now bigint, expected bigint,
  most_objects int, most_bytes bigint, most_discards int, out outcome text, out created bigint, out updated bigint)
language plpgsql as $$
  declare
    discards constant text := '%/Backup\_ConflictDiscard\_%';
    known game.object.updated%type;
    known_size int;
    others record;
  begin
    perform pg_advisory_xact_lock(2, hashtext(its_owner));
    select object.updated, length(data) into known, known_size from game.object where path = its_path;
    if expected is not null and coalesce(known, 0) <> expected then
      outcome := 'changed';
      return;
    end if;
    select count(*) as count, coalesce(sum(length(data)), 0) as size into others
      from game.object where owner = its_owner and path <> its_path;
    most_bytes := greatest(most_bytes, others.size + coalesce(known_size, 0)); -- who has more than that keeps it
    if its_path like discards then
      with old as (
        select path, row_number() over newest as place, sum(length(data)) over newest as size
        from game.object where owner = its_owner and path like discards and path <> its_path
        window newest as (order by object.updated desc, path)),
      gone as (
        delete from game.object where path in (
          select path from old where place >= most_discards
            or size > most_bytes - length(its_data) - (others.size - (select coalesce(max(size), 0) from old)))
        returning length(data) as size)
      select others.count - count(*) as count, others.size - coalesce(sum(size), 0) as size into others from gone;
    end if;
    if (known is null and its_path not like discards and others.count >= most_objects)
        or others.size + length(its_data) > most_bytes then
      outcome := 'full';
      return;
    end if;
    insert into game.object as old values (its_path, its_owner, its_data, its_keys, now, now)
      on conflict (path) do update
      set data = excluded.data, keys = excluded.keys, updated = greatest(excluded.updated, old.updated + 1)
      returning old.created, old.updated into created, updated;
    outcome := 'written';
  end $$;
