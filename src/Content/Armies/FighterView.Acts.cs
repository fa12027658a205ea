using System.Numerics;
using Content.Armies.BakedPoses;
using Content.Armies.Effects;
using Content.Armies.Figures;
using Engine.Numerics;

namespace Content.Armies;

/// <content>What the fighter does from moment to moment.</content>
public sealed partial class FighterView
{
    /// <summary>Seconds for which a dead body lies there, the last of them spent sinking into the ground.</summary>
    private const float CorpseSeconds = 6, SinkSeconds = 1.2f;

    /// <summary>Metres within which a fighter can enter a door, that he walks on behind it, and in which he shrinks out of sight.</summary>
    private const float DoorDistance = 9, DoorDepth = 5, ShrinkDistance = 1;

    /// <summary>Metres a second from which a fighter walks and runs, and the share of that speed below which he stops again.</summary>
    private const float WalkSpeed = .45f, RunSpeed = 2.7f, StopShare = .75f;

    /// <summary>Metres in one frame above which a fighter was put somewhere and didn't walk.</summary>
    private const float LongestStep = 5;

    /// <summary>Shares of an attack between which only death interrupts it: from the wind-up into the follow-through.</summary>
    private const float CommitShare = .10f, ReleaseShare = .55f;

    // An attack lasts a period; its share runs from 0 to 1 and lands at ArmyView.HitShare.
    private float turn, speed, livery, period, attackShare, fallTurn, sunkMetres, fallSpeed, insideShare;
    private double diedAt, cheersFrom, cheersUntil;
    private Vector3[]? wayIn;
    private FighterAct idleAct = FighterAct.Stand, attackAct = FighterAct.Strike;
    private Vector3 throwVelocity;
    private bool isHurt, isEnding, hasLeft;

    /// <summary>
    /// Starts to attack, again and again, until <see cref="Rest"/> is called. Each blow lands, and each arrow leaves, at
    /// <see cref="ArmyView.HitShare"/> of the period. Another call only changes the pace.
    /// </summary>
    /// <param name="period">Seconds from one attack to the next.</param>
    /// <param name="landsIn">Seconds until the first blow, if that isn't its usual share of the period.</param>
    /// <returns>Seconds until the next blow lands.</returns>
    public float Attack(float period, float? landsIn = null)
    {
        period = MathF.Max(period, .05f);
        if (this.period <= 0) Begin(0);
        this.period = period;
        if (landsIn is { } seconds) attackShare = ArmyView.HitShare - seconds / period;
        return (ArmyView.HitShare - attackShare + (attackShare > ArmyView.HitShare ? 1 : 0)) * period;
    }

    /// <summary>Ends the attacks. A blow that has begun still swings through.</summary>
    public void Rest()
    {
        if (period > 0 && attackShare is > ArmyView.HitShare and < ReleaseShare) isEnding = true;
        else period = 0;
    }

    /// <summary>Sets what the fighter does while he neither walks nor fights nor cheers: work at a wall, or stand.</summary>
    public void SetIdleAct(FighterAct act = FighterAct.Stand) => idleAct = act;

    /// <summary>Has the fighter cheer for some seconds whenever he neither walks nor fights. Each begins a little later than others.</summary>
    public void Cheer(float seconds) =>
        (cheersFrom, cheersUntil) = (army.Now + .7f * Seed, army.Now + seconds * (.75f + .25f * Seed));

    /// <summary>Shows that the fighter was hit: he flashes, bleeds, and staggers unless he is in the middle of a blow.</summary>
    /// <param name="share">Share of his full health that the blow took.</param>
    /// <param name="direction">The direction of the blow.</param>
    public void ShowHit(float share, Vector3 direction)
    {
        if (!IsAlive || share <= 0) return;
        pose.Flash = MathF.Max(pose.Flash, .3f * MathF.Min(1, share * 6));
        army.Effects.Bleed(this, direction, share);
        isHurt |= period <= 0 || attackShare is < CommitShare or > ReleaseShare;
    }

    /// <summary>Shows the whole body in one colour for some seconds.</summary>
    public void Flash(Colour colour, float seconds) => pose.Dye(Livery.Pack(new(colour.R, colour.G, colour.B)), seconds);

    /// <summary>Enlarges the body to so many times its size and shrinks it again, in so many seconds.</summary>
    public void PulseSize(float times, float seconds) => pulse.Begin(times, seconds);

    /// <summary>Kills the fighter, who falls away from the blow. His body lies there for a while, even when his object is gone.</summary>
    /// <param name="force">Metres a second at which the blow throws him.</param>
    public void Die(Vector3 direction = default, float force = 1.4f)
    {
        if (!IsAlive) return;
        (IsAlive, Health, diedAt) = (false, 0, army.Now);
        var levelDirection = direction with { Y = 0 };
        fallTurn = levelDirection.LengthSquared() > .01f ? MathF.Atan2(-levelDirection.X, -levelDirection.Z) + dice.Around(.9f) : turn;
        throwVelocity = levelDirection.LengthSquared() > .01f ? Vector3.Normalize(levelDirection) * force : default;
        pose.Begin(bakedBody, dice.Chance(.5f) && bakedBody.Has(FighterAct.Collapse) ? FighterAct.Collapse : FighterAct.Fall);
        army.Effects.Bleed(this, direction, 1);
    }

    /// <summary>Has the fighter go in at this door when his object is destroyed near it.</summary>
    /// <param name="middle">The middle of the door's building.</param>
    public void Enter(Vector3 door, Vector3 middle)
    {
        var into = middle - door;
        if (Vector3.Distance(Place, door) < DoorDistance) wayIn = [door, door + into * MathF.Min(1, DoorDepth / into.Length())];
    }

    /// <summary>Hides the fighter at once and removes him from the battle.</summary>
    public void Leave() => hasLeft = true;

    /// <returns>Whether any of the fighter can still be seen.</returns>
    internal bool Advance(float seconds)
    {
        if (hasLeft) return false;
        pose.Advance(seconds);
        pulse.Advance(seconds);
        Faded = MathF.Max(Health, Faded - seconds * HealthBars.FadeSpeed);
        if (!IsAlive) return UpdateCorpse(seconds);
        if (body == null) return !IsOnDeck && WalkInside(seconds);
        var step = Follow(seconds);
        if (period > 0) Fight(seconds);
        if (Flinches(seconds)) return true;
        var isFast = speed > (pose.Act is FighterAct.Walk or FighterAct.Run ? WalkSpeed * StopShare : WalkSpeed);
        if (period > 0 && (!isFast || attackShare is > CommitShare and < ReleaseShare)) Play(attackAct, attackShare);
        else if (isFast) Walk(step);
        else Idle(army.Now > cheersFrom && army.Now < cheersUntil && bakedBody.Has(FighterAct.Cheer) ? FighterAct.Cheer : idleAct, seconds);
        return true;
    }

    private void Idle(FighterAct act, float seconds) => Play(act, pose.Act == act ? pose.Share + seconds / bakedBody[act].Seconds : Seed);

    /// <summary>Moves to the fighter's object, and returns the metres walked; below 0 they lead backwards.</summary>
    private float Follow(float seconds)
    {
        var movement = body.Position - Place;
        Place += movement;
        turn += MathF.IEEERemainder(TurnOf(body) - turn, MathF.Tau) * (1 - MathF.Exp(-seconds * 12));
        if (seconds <= 0 || movement.LengthSquared() > LongestStep * LongestStep) return 0;
        speed += (movement.Length() / seconds - speed) * (1 - MathF.Exp(-seconds * 10));
        var ahead = movement.X * MathF.Sin(turn) + movement.Z * MathF.Cos(turn);
        return ahead < 0 ? -movement.Length() : movement.Length();
    }

    /// <summary>
    /// Walks on after the fighter's object has been destroyed: through the door, or straight ahead if he knows of none, until he is out
    /// of sight.
    /// </summary>
    private bool WalkInside(float seconds)
    {
        wayIn ??= [Place + new Vector3(MathF.Sin(turn), 0, MathF.Cos(turn)) * (DoorDepth / 3)];
        (Health, Faded, speed) = (1, 1, MathF.Max(speed, RunSpeed));
        var (toDoor, step) = (wayIn[0] - Place, speed * seconds);
        var remaining = toDoor.Length() + Vector3.Distance(wayIn[0], wayIn[^1]);
        insideShare = 1 - MathF.Min(1, remaining / ShrinkDistance);
        if (toDoor.Length() > step)
        {
            Place += Vector3.Normalize(toDoor) * step;
            turn += MathF.IEEERemainder(MathF.Atan2(toDoor.X, toDoor.Z) - turn, MathF.Tau) * (1 - MathF.Exp(-seconds * 12));
        }
        else (Place, wayIn) = (wayIn[0], wayIn[1..]);
        Walk(step);
        return wayIn.Length > 0;
    }

    private void Fight(float seconds)
    {
        attackShare += seconds / period;
        if (isEnding && attackShare >= ReleaseShare) (isEnding, period) = (false, 0);
        else if (attackShare >= 1) Begin(attackShare - 1);
    }

    private void Begin(float at)
    {
        (attackShare, isEnding) = (at, false);
        attackAct = bakedBody.Has(FighterAct.Shoot) ? FighterAct.Shoot
            : dice.Chance(.4f) && bakedBody.Has(FighterAct.Backhand) ? FighterAct.Backhand : FighterAct.Strike;
    }

    private bool Flinches(float seconds)
    {
        if (isHurt && pose.Act != FighterAct.Flinch && !dice.Chance(Steadiness)) pose.Begin(bakedBody, FighterAct.Flinch);
        isHurt = false;
        if (pose.Act != FighterAct.Flinch) return false;
        pose.Share += seconds / bakedBody[FighterAct.Flinch].Seconds;
        return pose.Share < 1 && !(period > 0 && attackShare is > CommitShare and < ReleaseShare);
    }

    /// <summary>Chance that the fighter doesn't stagger when he is hit.</summary>
    private float Steadiness => Kind switch { FighterKind.Warlord => 1, FighterKind.Reaper => .85f, _ => .35f };

    private void Walk(float step)
    {
        var runs = bakedBody.Has(FighterAct.Run) && speed > (pose.Act == FighterAct.Run ? RunSpeed * StopShare : RunSpeed);
        var gait = runs ? FighterAct.Run : FighterAct.Walk;
        var animation = bakedBody[gait];
        var strideShare = step / (animation.Speed * animation.Seconds * size);
        Play(gait, pose.Act is FighterAct.Walk or FighterAct.Run ? pose.Share + strideShare : Seed);
    }

    private void Play(FighterAct act, float share)
    {
        if (pose.Act != act) pose.Begin(bakedBody, act, share);
        else pose.Share = share;
    }

    private bool UpdateCorpse(float seconds)
    {
        pose.Share = MathF.Min(pose.Share + seconds / bakedBody[pose.Act].Seconds, 1);
        if (pose.Share < .4f) turn += MathF.IEEERemainder(fallTurn - turn, MathF.Tau) * (1 - MathF.Exp(-seconds * 6));
        throwVelocity *= MathF.Exp(-seconds * 5);
        Place += throwVelocity * seconds;
        if (army.Ground is { } ground)
        {
            // A body that fell on a wall drops to the ground.
            fallSpeed += 9.8f * seconds;
            var level = ground(Place.X, Place.Z);
            if (Place.Y - fallSpeed * seconds <= level) fallSpeed = 0;
            Place = Place with { Y = MathF.Max(level, Place.Y - fallSpeed * seconds) };
        }
        var age = (float)(army.Now - diedAt);
        sunkMetres = Smooth.Step(CorpseSeconds - SinkSeconds, CorpseSeconds, age) * .7f;
        return age < CorpseSeconds;
    }
}
