namespace Roguelike.Foes;

/// <summary>Damage of the serpent's moves.</summary>
public sealed partial class SarmakBoss
{
    /// <summary>Heroes whom the present sweep has hurt or passed.</summary>
    private readonly List<PlayerController> swept = [];

    /// <summary>All that the present sweep burns on its way.</summary>
    private Danger sweep;

    /// <summary>Bares the throat for a moment if the blow is a bite.</summary>
    public void Slipped(PlayerController hero)
    {
        if (isBiting) BareThroat();
    }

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
                    Giant.Self, origin, detail, SarmakMoves.TailReach, SarmakMoves.TailArc, Blow * closeDamage, canEvade: false, knockback: 5,
                    heavyBlow: true);
                Log.Info($"[Sarmak] tail sweep dealt {dealt:0}");
                break;
        }
    }

    private void Bite(Vector3 at, Vector3 direction)
    {
        isBiting = true;
        var dealt = MeleeStrike.ArcDamage(
            Giant.Self, at - 1.2f * direction, direction, 2.6f, 120, 1.6f * Blow * closeDamage, knockback: 6, heavyBlow: true, unblockable: true);
        isBiting = false;
        Log.Info($"[Sarmak] bite dealt {dealt:0}");
        // A hero nearby has walked out of the bite.
        if (dealt > 0) return;
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (hero.Targetable != null && hero.Targetable.IsAlive
                && Ground.Distance(hero.Transform.Position, at) <= 4.1f)
                BareThroat();
    }

    /// <summary>Bares the throat long enough for a hero to end his roll and strike with an axe.</summary>
    private void BareThroat() => throatUntil = Clock.Now + WaveManager.Tuned(BalanceNumbers.SarmakBiteOpen, 1.2f);

    private void Flame(Vector3 from, Vector3 to)
    {
        if (Clock.Now < nextFlameTick) return;
        var line = to - from;
        if (IsNewBreath(nextFlameTick)) MeleeStrike.LetSlip(Giant.Self!, Danger.Lane(from, line, line.Length(), SarmakMoves.FlameWidth));
        nextFlameTick = Clock.Now + .25f;
        foreach (var hero in SceneQuery.All<PlayerController>())
        {
            if (hero.Targetable == null || !hero.Targetable.IsAlive) continue;
            var feet = Ground.Flat(hero.Transform.Position);
            var share = Math.Clamp(Vector3.Dot(feet - from, line) / MathF.Max(line.LengthSquared(), .01f), 0, 1);
            if (Vector3.Distance(feet, from + line * share) > SarmakMoves.FlameWidth / 2 + .4f) continue;
            var dealt = FireWard.Hit(Giant.Self, hero.Targetable, .12f * Blow, BurnShare * Blow, "sarmak flame");
            Log.Info($"[Sarmak] flame line dealt {dealt:0}");
        }
    }

    private void Sweep(Vector3 from, Vector3 direction)
    {
        if (IsNewBreath(nextSweepTick))
        {
            var middle = Vector3.Transform(direction, Rotations.About(Vector3.UnitY, moves.SweepArc / 2));
            sweep = Danger.Sweep(from, middle, SarmakMoves.SweepReach, moves.SweepArc + SarmakMoves.SweepBreadth);
            MeleeStrike.LetSlip(Giant.Self!, sweep);
            swept.Clear();
        }
        LetPass(direction);
        if (Clock.Now < nextSweepTick) return;
        nextSweepTick = Clock.Now + .2f;
        var dealt = FireWard.Arc(
            Giant.Self, from, direction, SarmakMoves.SweepReach, SarmakMoves.SweepBreadth, .8f * Blow * closeDamage, BurnShare * Blow, 0,
            heavy: false, "sarmak arc", isTick: true, burnt: swept);
        if (dealt > 0) Log.Info($"[Sarmak] fire arc dealt {dealt:0}");
    }

    /// <summary>Tells heroes that the sweeping fire has passed them, unless it has hurt them.</summary>
    private void LetPass(Vector3 direction)
    {
        var fire = DegreesFromMiddle(direction);
        // It goes out at the end of its way, before it has passed those who stand there.
        var isOver = fire > moves.SweepArc / 2 - .1f;
        foreach (var hero in SceneQuery.All<PlayerController>())
        {
            if (swept.Contains(hero)) continue;
            if (!isOver && DegreesFromMiddle(hero.Transform.Position - sweep.At) > fire - SarmakMoves.SweepBreadth / 2) continue;
            swept.Add(hero);
            hero.SlippedSweep(Giant.Self!, sweep);
        }

        float DegreesFromMiddle(Vector3 way) => Angles.Signed(sweep.Way, Ground.Flat(way), Vector3.UnitY);
    }

    /// <summary>Whether a breath begins now, which is some time after the last tick of the one before.</summary>
    private static bool IsNewBreath(double nextTick) => Clock.Now - nextTick > .3;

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
        var ball = UlmarRock.Throw(Giant.Self, mouth, spot, .6f * Blow, flight, scale: .85f, radius, unblockable: true);
        ball.MakeFiery(BurnShare * Blow);
        BurnZone.Add(spot, radius, flight + .1f);
    }

    private void Ring(Vector3 at)
    {
        var damage = .9f * Blow * closeDamage;
        CoopFx.Show(CoopFx.Kind.Slam, at, 3);
        FireRingWave.Launch(Giant.Self, at, RingReach, FireRingWave.BossSpeed, damage, BurnShare * Blow);
        CoopFx.Send(CoopFx.Kind.FireRing, at, RingReach, reliable: true);
        Log.Info($"[Sarmak] fire ring: {damage:0} per hero, reach {RingReach:0} m");
    }
}
