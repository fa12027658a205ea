namespace Roguelike.Foes;

/// <summary>Damage of the serpent's moves.</summary>
public sealed partial class SarmakBoss
{
    /// <summary>Does the damage of a move. <see cref="SarmakMoves.Struck"/> tells what the vectors are.</summary>
    private void HandleStrike(string move, Vector3 origin, Vector3 detail)
    {
        if (RoguelikeNetworkManager.IsRemoteClient || Health.IsDead) return;
        switch (move)
        {
            case "bite": Bite(origin, detail); break;
            case "flame": Flame(origin, detail); break;
            case "sweep": Sweep(origin, detail); break;
            case "volley": ThrowFireball(origin, first: detail.X < .5f); break;
            case "ring": Ring(origin); break;
            case "tail":
                var dealt = MeleeStrike.ArcDamage(
                    Giant.Self, origin, detail, SarmakMoves.TailReach, SarmakMoves.TailArc,
                    new(Damage * closeDamage, CanEvade: false, Knockback: 5, IsHeavy: true));
                Log.Info($"[Sarmak] tail sweep dealt {dealt:0}");
                break;
        }
    }

    private void Bite(Vector3 at, Vector3 direction)
    {
        var dealt = MeleeStrike.ArcDamage(
            Giant.Self, at - 1.2f * direction, direction, 2.6f, 120,
            new(1.6f * Damage * closeDamage, Knockback: 6, IsHeavy: true, IsUnblockable: true));
        Log.Info($"[Sarmak] bite dealt {dealt:0}");
        // A hero nearby has dodged the bite, which bares the throat for a moment.
        if (dealt > 0) return;
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (hero.Targetable != null && hero.Targetable.IsAlive
                && Ground.Distance(hero.Transform.Position, at) <= 4.1f)
                throatUntil = Clock.Now + WaveManager.Tuned(BalanceNumbers.SarmakBiteOpen, .8f);
    }

    private void Flame(Vector3 from, Vector3 to)
    {
        if (Clock.Now < nextFlameTick) return;
        nextFlameTick = Clock.Now + .25f;
        var line = to - from;
        foreach (var hero in SceneQuery.All<PlayerController>())
        {
            if (hero.Targetable == null || !hero.Targetable.IsAlive) continue;
            var feet = Ground.Flat(hero.Transform.Position);
            var share = Math.Clamp(Vector3.Dot(feet - from, line) / MathF.Max(line.LengthSquared(), .01f), 0, 1);
            if (Vector3.Distance(feet, from + line * share) > SarmakMoves.FlameWidth / 2 + .4f) continue;
            var dealt = FireWard.Hit(Giant.Self, hero.Targetable, .12f * Damage, BurnShare * Damage, "sarmak flame");
            Log.Info($"[Sarmak] flame line dealt {dealt:0}");
        }
    }

    private void Sweep(Vector3 from, Vector3 direction)
    {
        // Where the fire turns by its breadth in less time, it hurts again at once. Otherwise it would pass over heroes.
        var turned = Clock.Now < nextSweepTick + SweepTick ? Angles.Between(sweptTo, direction) : 0;
        if (Clock.Now < nextSweepTick && turned < SarmakMoves.SweepBreadth) return;
        (nextSweepTick, sweptTo) = (Clock.Now + SweepTick, direction);
        // The last frame may have turned it even farther, and then whoever stands in between burns as well.
        var behind = MathF.Max(turned - SarmakMoves.SweepBreadth, 0);
        var dealt = FireWard.Arc(
            Giant.Self, from, Vector3.Transform(direction, Rotations.About(Vector3.UnitY, -behind / 2)), SarmakMoves.SweepReach,
            SarmakMoves.SweepBreadth + behind, new(.8f * Damage * closeDamage), BurnShare * Damage, "sarmak arc");
        if (dealt > 0) Log.Info($"[Sarmak] fire arc dealt {dealt:0}");
    }

    /// <summary>Throws a ball of fire. The first one of a volley falls on the farthest hero, the others around him.</summary>
    private void ThrowFireball(Vector3 mouth, bool first)
    {
        const float radius = 2.2f;
        PlayerController? farthest = null;
        var best = -1f;
        foreach (var hero in SceneQuery.All<PlayerController>())
        {
            if (hero.Targetable == null || !hero.Targetable.IsAlive) continue;
            var distance = Vector3.Distance(hero.Transform.Position, rig.NeckBasePosition);
            if (distance > best) (farthest, best) = (hero, distance);
        }
        if (farthest == null || Giant.Self == null) return;
        var stray = first ? default : 3.5f * Chance.InDisc();
        var spot = Ground.Flat(farthest.Transform.Position + new Vector3(stray.X, 0, stray.Y));
        var flight = 1.2f / RunDifficulty.EnemyProjectileSpeed(RunDifficulty.Current);
        var ball = UlmarRock.Throw(Giant.Self, mouth, spot, .6f * Damage, flight, scale: .85f, radius);
        ball.MakeFiery(BurnShare * Damage);
        ball.Unblockable = true;
        BurnZone.Add(spot, radius, flight + .1f);
    }

    private void Ring(Vector3 at)
    {
        var damage = .9f * Damage * closeDamage;
        CoopFx.Show(CoopFx.Kind.Slam, at, 3);
        FireRingWave.Launch(Giant.Self, at, RingReach, FireRingWave.BossSpeed, damage, BurnShare * Damage);
        CoopFx.Send(CoopFx.Kind.FireRing, at, RingReach, reliable: true);
        Log.Info($"[Sarmak] fire ring: {damage:0} per hero, reach {RingReach:0} m");
    }
}
