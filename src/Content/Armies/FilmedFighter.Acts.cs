using System.Numerics;
using Content.Armies.Figures;
using Content.Armies.Films;
using Engine.Numerics;

namespace Content.Armies;

/// <summary>What he does, moment by moment.</summary>
public sealed partial class FilmedFighter
{
    /// <summary>How long the fallen lie, and how long the earth takes to cover them.</summary>
    private const float Lies = 6, Sinks = 1.2f;

    /// <summary>In metres: how far from a door one may be who goes in there, how far he goes, and on how much of that he is lost to sight.</summary>
    private const float Doorstep = 9, Depth = 5, Vanishes = 1;

    /// <summary>From which speed he walks and runs, and by how much he has to be slower to stop again.</summary>
    private const float Walks = .45f, Runs = 2.7f, Tardy = .75f;

    /// <summary>Whoever comes that far in one step was put there and didn't walk.</summary>
    private const float Leap = 5;

    /// <summary>The part of an attack that nothing but death interrupts: from the wind-up into the follow-through.</summary>
    private const float Committed = .10f, Free = .55f;

    private float turn, speed, livery, period, beat, spun, sunk, drop, inside;
    private double fell, cheersFrom, cheersUntil;
    private Vector3[]? wayIn;
    private Act task = Act.Stand, blow = Act.Strike;
    private Vector3 thrown;
    private bool isHurt, isEnding, hasLeft;

    /// <summary>
    /// Has him attack from now on, again and again, until he is told to <see cref="Rest"/>. Each blow lands, and each arrow leaves,
    /// at <see cref="Army.Lands"/> of the period. Told anew he only changes his pace.
    /// </summary>
    /// <param name="period">Seconds from one attack to the next.</param>
    /// <param name="landsIn">Seconds until the first blow, when that isn't its usual share of the period.</param>
    /// <returns>Seconds until the next blow lands.</returns>
    public float Attack(float period, float? landsIn = null)
    {
        period = MathF.Max(period, .05f);
        if (this.period <= 0) Begin(0);
        this.period = period;
        if (landsIn is { } seconds) beat = Army.Lands - seconds / period;
        return (Army.Lands - beat + (beat > Army.Lands ? 1 : 0)) * period;
    }

    /// <summary>Ends his attacks. A blow that is on its way still swings through.</summary>
    public void Rest()
    {
        if (period > 0 && beat is > Army.Lands and < Free) isEnding = true;
        else period = 0;
    }

    /// <summary>What he does when he neither walks nor fights nor cheers: work at a wall, or stand.</summary>
    public void Stand(Act act = Act.Stand) => task = act;

    /// <summary>Has him cheer, a little later than others, whenever he neither walks nor fights.</summary>
    public void Cheer(float seconds) =>
        (cheersFrom, cheersUntil) = (army.Now + .7f * Luck, army.Now + seconds * (.75f + .25f * Luck));

    /// <summary>Shows that he was hit: he flashes, bleeds, and staggers unless he is in the middle of a blow.</summary>
    /// <param name="share">Of his whole health.</param>
    /// <param name="way">The way that the blow went.</param>
    public void Suffer(float share, Vector3 way)
    {
        if (!IsAlive || share <= 0) return;
        look.Flash = MathF.Max(look.Flash, .3f * MathF.Min(1, share * 6));
        army.Flurry.Bleed(this, way, share);
        isHurt |= period <= 0 || beat is < Committed or > Free;
    }

    /// <summary>All of him shines in one colour for a moment.</summary>
    public void Flash(Colour colour, float seconds) => look.Dye(Livery.Pack(new(colour.R, colour.G, colour.B)), seconds);

    /// <summary>He grows by so many times and back again.</summary>
    public void Swell(float times, float seconds) => pulse.Begin(times, seconds);

    /// <summary>He falls, away from the blow. His body lies there for a while, even when his object is gone.</summary>
    /// <param name="force">How fast it throws him, in metres a second.</param>
    public void Die(Vector3 way = default, float force = 1.4f)
    {
        if (!IsAlive) return;
        (IsAlive, Health, fell) = (false, 0, army.Now);
        var flat = way with { Y = 0 };
        spun = flat.LengthSquared() > .01f ? MathF.Atan2(-flat.X, -flat.Z) + dice.Around(.9f) : turn;
        thrown = flat.LengthSquared() > .01f ? Vector3.Normalize(flat) * force : default;
        look.Begin(reel, dice.Chance(.5f) && reel.Has(Act.Collapse) ? Act.Collapse : Act.Fall);
        army.Flurry.Bleed(this, way, 1);
    }

    /// <summary>When his object ends near this door, he goes in there.</summary>
    /// <param name="middle">Of the building that it belongs to.</param>
    public void Enter(Vector3 door, Vector3 middle)
    {
        var into = middle - door;
        if (Vector3.Distance(Place, door) < Doorstep) wayIn = [door, door + into * MathF.Min(1, Depth / into.Length())];
    }

    /// <summary>Takes him out of the picture at once.</summary>
    public void Leave() => hasLeft = true;

    /// <returns>Whether there is still something of him to be seen.</returns>
    internal bool Advance(float seconds)
    {
        if (hasLeft) return false;
        look.Advance(seconds);
        pulse.Advance(seconds);
        Faded = MathF.Max(Health, Faded - seconds * .55f);
        if (!IsAlive) return Lie(seconds);
        if (body == null) return !IsOnDeck && GoIn(seconds);
        var step = Follow(seconds);
        if (period > 0) Fight(seconds);
        if (Flinches(seconds)) return true;
        var isFast = speed > (look.Act is Act.Walk or Act.Run ? Walks * Tardy : Walks);
        if (period > 0 && (!isFast || beat is > Committed and < Free)) Play(blow, beat);
        else if (isFast) Walk(step);
        else Idle(army.Now > cheersFrom && army.Now < cheersUntil && reel.Has(Act.Cheer) ? Act.Cheer : task, seconds);
        return true;
    }

    private void Idle(Act act, float seconds) => Play(act, look.Act == act ? look.Share + seconds / reel[act].Seconds : Luck);

    /// <summary>Goes where his object is, and tells how far that was, ahead or back.</summary>
    private float Follow(float seconds)
    {
        var way = body.Position - Place;
        Place += way;
        turn += MathF.IEEERemainder(TurnOf(body) - turn, MathF.Tau) * (1 - MathF.Exp(-seconds * 12));
        if (seconds <= 0 || way.LengthSquared() > Leap * Leap) return 0;
        speed += (way.Length() / seconds - speed) * (1 - MathF.Exp(-seconds * 10));
        var ahead = way.X * MathF.Sin(turn) + way.Z * MathF.Cos(turn);
        return ahead < 0 ? -way.Length() : way.Length();
    }

    /// <summary>His object has ended at a door: he goes there, or straight on where nobody knows of any, and is lost to sight.</summary>
    private bool GoIn(float seconds)
    {
        wayIn ??= [Place + new Vector3(MathF.Sin(turn), 0, MathF.Cos(turn)) * (Depth / 3)];
        (Health, Faded, speed) = (1, 1, MathF.Max(speed, Runs));
        var (way, step) = (wayIn[0] - Place, speed * seconds);
        var left = way.Length() + Vector3.Distance(wayIn[0], wayIn[^1]);
        inside = 1 - MathF.Min(1, left / Vanishes);
        if (way.Length() > step)
        {
            Place += Vector3.Normalize(way) * step;
            turn += MathF.IEEERemainder(MathF.Atan2(way.X, way.Z) - turn, MathF.Tau) * (1 - MathF.Exp(-seconds * 12));
        }
        else (Place, wayIn) = (wayIn[0], wayIn[1..]);
        Walk(step);
        return wayIn.Length > 0;
    }

    private void Fight(float seconds)
    {
        beat += seconds / period;
        if (isEnding && beat >= Free) (isEnding, period) = (false, 0);
        else if (beat >= 1) Begin(beat - 1);
    }

    private void Begin(float at)
    {
        (beat, isEnding) = (at, false);
        blow = reel.Has(Act.Shoot) ? Act.Shoot : dice.Chance(.4f) && reel.Has(Act.Backhand) ? Act.Backhand : Act.Strike;
    }

    private bool Flinches(float seconds)
    {
        if (isHurt && look.Act != Act.Flinch && !dice.Chance(Steadiness)) look.Begin(reel, Act.Flinch);
        isHurt = false;
        if (look.Act != Act.Flinch) return false;
        look.Share += seconds / reel[Act.Flinch].Seconds;
        return look.Share < 1 && !(period > 0 && beat is > Committed and < Free);
    }

    /// <summary>How often he shrugs off a blow.</summary>
    private float Steadiness => Kind switch { Kind.Warlord => 1, Kind.Reaper => .85f, _ => .35f };

    private void Walk(float step)
    {
        var runs = reel.Has(Act.Run) && speed > (look.Act == Act.Run ? Runs * Tardy : Runs);
        var gait = runs ? Act.Run : Act.Walk;
        var take = reel[gait];
        var strode = step / (take.Speed * take.Seconds * size);
        Play(gait, look.Act is Act.Walk or Act.Run ? look.Share + strode : Luck);
    }

    private void Play(Act act, float share)
    {
        if (look.Act != act) look.Begin(reel, act, share);
        else look.Share = share;
    }

    private bool Lie(float seconds)
    {
        look.Share = MathF.Min(look.Share + seconds / reel[look.Act].Seconds, 1);
        if (look.Share < .4f) turn += MathF.IEEERemainder(spun - turn, MathF.Tau) * (1 - MathF.Exp(-seconds * 6));
        thrown *= MathF.Exp(-seconds * 5);
        Place += thrown * seconds;
        if (army.Ground is { } ground)
        {
            // Whoever stood on a wall comes down with it.
            drop += 9.8f * seconds;
            var level = ground(Place.X, Place.Z);
            if (Place.Y - drop * seconds <= level) drop = 0;
            Place = Place with { Y = MathF.Max(level, Place.Y - drop * seconds) };
        }
        var age = (float)(army.Now - fell);
        sunk = Smooth.Step(Lies - Sinks, Lies, age) * .7f;
        return age < Lies;
    }
}
