namespace Roguelike.Foes;

/// <summary>How a kinsman stays alive: he steps out of danger, raises his sword against blows, and falls back when badly hurt.</summary>
public sealed partial class AllyFollower
{
    /// <summary>Shares of his health below which a kinsman falls back, and above which he returns.</summary>
    private const float RetreatBelow = .35f, RallyAbove = .7f;

    /// <summary>Share of his health that he recovers in a second while he stays back.</summary>
    private const float RecoverPerSecond = .06f;

    /// <summary>Seconds for which his leader may face him before he goes behind him again.</summary>
    private const float ShelterSeconds = 1.5f;

    /// <summary>Metres that he keeps from danger beyond its reach.</summary>
    private const float DodgeMargin = .8f;

    /// <summary>Metres within which foes crowd him.</summary>
    private const float CrowdRadius = 3;

    /// <summary>Shares of damage that get through his guard.</summary>
    private const float BlockScale = .35f, HeavyBlockScale = .6f;

    /// <summary>Degrees from a foe's facing within which its blow is meant for him.</summary>
    private const float AimedDegrees = 60;

    /// <summary>Game time from which no parry counts any more.</summary>
    private const float LongAgo = -99;

    /// <summary>Number of foes nearby that make a crowd.</summary>
    private const int CrowdedAt = 3;

    private static readonly Collider[] Nearby = new Collider[64];

    private int crowd;
    private float dangerRadius;
    private double nextDangerScan, guardUntil, guardRaisedAt = LongAgo, nextThreatScan, shelteredUntil;
    private Vector3 dangerAt;
    private Transform? threat;
    private bool retreating;

    // The direction from his leader in which he waits when he has fallen back.
    private Vector3 shelter;

    public bool Guarding => Clock.Now < guardUntil;

    /// <summary>Whether he stays out of a fight. Without a foe nearby, a badly hurt kinsman follows his leader like the others.</summary>
    private bool FallsBack => retreating && currentTarget != null;

    public float MitigateFrom(Vector3 attackerPosition, CombatTargetComponent? attacker, Blow blow)
    {
        if (!Tank || downed) return 1;
        var toAttacker = OffsetTo(attacker != null ? attacker.Position : attackerPosition);
        var degrees = toAttacker.Length() > .01f ? Angles.Between(Forward, toAttacker) : 0;
        var thrall = attacker != null ? attacker.Get<ThrallWarrior>() : null;
        var heavy = blow.IsHeavy || Hostiles.IsGiant(attacker);
        var guard = GuardRules.Resolve(Guarding, degrees, (float)(Clock.Now - guardRaisedAt), thrall != null && !heavy, heavy);
        switch (guard)
        {
            case GuardResult.Parry:
                guardRaisedAt = LongAgo;
                thrall!.Falter(.8f);
                tally.Parried();
                JuiceKit.PlayEverywhere(SharedSound.KinParry, At + Vector3.UnitY * 1.6f);
                if (RoguelikeHarness.Active) Log.Info("[Roguelike] kinsman parry");
                return 0;
            case GuardResult.Block or GuardResult.HeavyBlock:
                tally.CountGuard();
                JuiceKit.PlayEverywhere(SharedSound.Block, At + Vector3.UnitY * 1.2f);
                return guard == GuardResult.Block ? BlockScale : HeavyBlockScale;
            default:
                var astray = attacker != null && Angles.Between(attacker.Transform.Forward, -OffsetTo(attacker.Position)) > AimedDegrees;
                tally.Struck(Guarding, crowded: crowd >= CrowdedAt, fleeing: retreating, meantForAnother: astray);
                return crowd >= CrowdedAt ? WaveManager.Tuned(BalanceNumbers.KinBrace, .75f) : 1;
        }
    }

    private static bool IsOn(BalanceNumber lever) => WaveManager.Tuned(lever, 1) >= .5f;

    /// <summary>Avoids danger, guards against blows and falls back, whichever is needed first.</summary>
    /// <returns>Whether the kinsman was busy protecting himself in this frame.</returns>
    private bool TankReflexes(PlayerController leader)
    {
        var share = health != null ? health.CurrentHealth / health.MaxHealth : 1;
        retreating = share < RetreatBelow || retreating && share < RallyAbove;
        if (Clock.Now >= nextDangerScan && IsOn(BalanceNumbers.KinDodge))
        {
            nextDangerScan = Clock.Now + .1f;
            ScanForDanger();
        }
        if (dangerRadius > 0 && OffsetTo(dangerAt).Length() < dangerRadius)
        {
            var away = -OffsetTo(dangerAt);
            if (away.LengthSquared() < .01f) away = -OffsetTo(leader.Transform.Position);
            Face(away);
            Step(away.Unit());
            return true;
        }
        if (Clock.Now >= nextThreatScan && (!Guarding || IsOn(BalanceNumbers.KinReraise)))
        {
            nextThreatScan = Clock.Now + .1f;
            ScanForWindup();
        }
        if (rig != null) rig.SwordGuard = Guarding;
        if (Guarding)
        {
            if (threat != null) Face(OffsetTo(threat.Position));
            return true;
        }
        if (retreating && Clock.Now - tally.LastHurtAt > 1) health!.Heal(RecoverPerSecond * health.MaxHealth * Clock.Delta);
        if (!FallsBack) return false;
        FallBack(leader);
        return true;
    }

    private void FallBack(PlayerController leader)
    {
        // His leader turns with every blow. Only if he goes on fighting on this side, his man leaves it.
        var behind = -leader.Transform.Forward;
        if (Vector3.Dot(shelter, behind) > 0) shelteredUntil = Clock.Now + ShelterSeconds;
        else if (Clock.Now >= shelteredUntil) shelter = behind;
        StayBeside(leader, 3.5f * shelter);
    }

    /// <summary>Finds the nearest place that a stone or a giant's blow is about to hit.</summary>
    private void ScanForDanger()
    {
        dangerRadius = 0;
        var best = float.PositiveInfinity;
        foreach (var rock in UlmarRock.Active) Consider(rock.LandingPoint, rock.Radius);
        foreach (var giant in SceneQuery.All<UlmarGiant>())
        {
            if (giant == null || !(giant.IsWindingUp && giant.Windup is Windup.Strike or Windup.Twist)) continue;
            var body = giant.Self;
            if (body != null && body.IsAlive) Consider(body.Position, giant.TelegraphRange + MeleeStrike.BodyRadius(body));
        }

        void Consider(Vector3 at, float radius)
        {
            var distance = OffsetTo(at).Length();
            if (distance < radius + DodgeMargin && distance < best) (dangerAt, dangerRadius, best) = (at, radius + DodgeMargin, distance);
        }
    }

    /// <summary>
    /// Raises the guard against a blow that is about to land, mostly at the last moment. In a crowd it also stays up against blows that
    /// are meant for others.
    /// </summary>
    private void ScanForWindup()
    {
        var count = Overlap.Sphere(At, 6, Nearby);
        if (count == Nearby.Length) tally.CountOverlooked();
        crowd = 0;
        var raised = false;
        Foe? unaimed = null;
        foreach (var collider in Nearby.AsSpan(0, count))
        {
            var foe = collider.Owner.GetInParents<Foe>();
            if (foe == null || targetable == null || !Hostiles.AreHostile(foe.Self, targetable)) continue;
            var body = foe.Self;
            var toFoe = OffsetTo(body.Position);
            var distance = toFoe.Length();
            if (collider is CharacterBody && distance <= CrowdRadius) crowd++;
            if (raised || !foe.IsWindingUp || foe.StrikeAt - Clock.Now > .45f || distance > foe.TelegraphRange + 1.2f) continue;
            if (Angles.Between(body.Transform.Forward, -toFoe) > AimedDegrees || foe.StrikeAt - Clock.Now > Chance.Between(.08f, .45f))
            {
                unaimed ??= foe;
                continue;
            }
            raised = true;
            threat = body.Transform;
            tally.Raised();
            guardRaisedAt = Clock.Now;
            guardUntil = foe.StrikeAt + .15f;
        }
        Array.Clear(Nearby, 0, count);
        if (raised || unaimed is null || crowd < CrowdedAt || !IsOn(BalanceNumbers.KinHold)) return;
        threat = unaimed.Transform;
        guardUntil = Math.Max(guardUntil, unaimed.StrikeAt + .15f);
    }
}
