using System.Numerics;
using Content.Armies.BakedPoses;
using Content.Armies.Effects;
using Content.Armies.Figures;
using Engine.Numerics;

namespace Content.Armies;

/// <content>What the fighter does from moment to moment.</content>
public sealed partial class FighterView
{
    /// <summary>Seconds from a fighter's death until his body is gone.</summary>
    private const float CorpseSeconds = 6;

    /// <summary>Seconds at the end of that time in which the body sinks into the ground.</summary>
    private const float SinkSeconds = 1.2f;

    /// <summary>Metres within which a fighter can enter a door.</summary>
    private const float DoorDistance = 9;

    /// <summary>Most metres that he walks on behind the door.</summary>
    private const float DoorDepth = 5;

    /// <summary>Metres at the end of that way in which he shrinks out of sight.</summary>
    private const float ShrinkDistance = 1;

    /// <summary>Metres a second above which a fighter walks, and above which he runs.</summary>
    private const float WalkSpeed = .45f, RunSpeed = 2.7f;

    /// <summary>Share of these speeds below which he no longer walks or runs, so that he doesn't change his gait in each frame.</summary>
    private const float StopShare = .75f;

    /// <summary>Metres in one frame above which a fighter was put somewhere and didn't walk.</summary>
    private const float LongestStep = 5;

    /// <summary>Shares of an attack between which only death interrupts it: from the wind-up into the follow-through.</summary>
    private const float CommitShare = .10f, ReleaseShare = .55f;

    /// <summary>Radians from z towards x that the body faces, and to which a dead body turns while it falls.</summary>
    private float turn, fallTurn;

    /// <summary>Metres a second over the ground, without sudden changes.</summary>
    private float speed;

    /// <summary>The dye of the fighter's side, packed by <see cref="Livery.Pack"/>.</summary>
    private float livery;

    /// <summary>Seconds from one attack to the next, or 0 if the fighter doesn't attack.</summary>
    private float period;

    /// <summary>Share of the period that has passed. The blow lands at <see cref="ArmyView.HitShare"/>.</summary>
    private float attackShare;

    /// <summary>Metres that a dead body has sunk into the ground.</summary>
    private float sunkMetres;

    /// <summary>Metres a second at which a dead body drops from a wall, and at which the blow throws it.</summary>
    private float fallSpeed;
    private Vector3 throwVelocity;

    /// <summary>How far the fighter has shrunk behind a door, from 0 to 1.</summary>
    private float insideShare;

    /// <summary>Times of the army's clock, <see cref="ArmyView.Now"/>.</summary>
    private double diedAt;

    /// <summary>The places to which the fighter still walks once his object is gone: the door, and one behind it.</summary>
    private Vector3[]? wayIn;
    private FighterAct idleAct = FighterAct.Stand, attackAct = FighterAct.Strike;

    /// <summary>Whether a blow has hit him since the last frame at a moment at which it can stagger him.</summary>
    private bool isHurt;

    /// <summary>Whether the attacks end as soon as the blow that has begun has swung through.</summary>
    private bool isEnding;
    private bool hasLeft;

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
        if (this.period <= 0) BeginAttack(share: 0);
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

    /// <summary>Sets what the fighter does while he neither walks nor fights: work at a wall, or stand.</summary>
    public void SetIdleAct(FighterAct act = FighterAct.Stand) => idleAct = act;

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
        IsAlive = false;
        Health = 0;
        diedAt = army.Now;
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
        if (Stagger(seconds)) return true;
        var isFast = speed > (pose.Act is FighterAct.Walk or FighterAct.Run ? WalkSpeed * StopShare : WalkSpeed);
        if (period > 0 && (!isFast || attackShare is > CommitShare and < ReleaseShare)) Play(attackAct, attackShare);
        else if (isFast) Walk(step);
        // An act begins at a moment of the fighter's own, so that neighbours don't move in step.
        else Play(idleAct, pose.Act == idleAct ? pose.Share + seconds / bakedBody[idleAct].Seconds : Seed);
        return true;
    }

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
        // At full health no bar is shown.
        (Health, Faded) = (1, 1);
        speed = MathF.Max(speed, RunSpeed);
        var toDoor = wayIn[0] - Place;
        var step = speed * seconds;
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
        else if (attackShare >= 1) BeginAttack(attackShare - 1);
    }

    /// <param name="share">Share of the attack that has already passed.</param>
    private void BeginAttack(float share)
    {
        attackShare = share;
        isEnding = false;
        if (bakedBody.Has(FighterAct.Shoot)) attackAct = FighterAct.Shoot;
        else attackAct = dice.Chance(.4f) && bakedBody.Has(FighterAct.Backhand) ? FighterAct.Backhand : FighterAct.Strike;
    }

    /// <summary>
    /// Begins to stagger if a blow has just hit, or goes on. Returns whether the fighter does nothing else now; an attack that has begun
    /// goes on instead.
    /// </summary>
    private bool Stagger(float seconds)
    {
        if (isHurt && pose.Act != FighterAct.Flinch && !dice.Chance(Look.Steadiness)) pose.Begin(bakedBody, FighterAct.Flinch);
        isHurt = false;
        if (pose.Act != FighterAct.Flinch) return false;
        pose.Share += seconds / bakedBody[FighterAct.Flinch].Seconds;
        return pose.Share < 1 && !(period > 0 && attackShare is > CommitShare and < ReleaseShare);
    }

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
