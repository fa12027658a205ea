namespace Roguelike.Foes;

public sealed partial class PkharmatBoss
{
    /// <summary>
    /// Metres that the bursting forge reaches. <see cref="UlmarGiant"/> warns guests by this number and the three that follow.
    /// </summary>
    internal const float BurstRadius = 7;

    /// <summary>Metres and degrees that the breath covers.</summary>
    internal const float BreathRange = 9, BreathArc = 60;

    /// <summary>Metres around the smith that are marked before he sends out a ring of fire. The ring itself goes further.</summary>
    internal const float RingMarkRadius = 3;

    /// <summary>Seconds before the forge bursts, in which a heavy blow can break it.</summary>
    private const float BurstWindup = 2.2f;

    /// <summary>Seconds for which the smith breathes fire, without the wind-up.</summary>
    private const float BreathSeconds = 1.5f;

    /// <summary>Metres that a ring of fire spreads.</summary>
    private const float RingReach = 14;

    private const int RainBalls = 10;

    private static readonly Dice FlameDice = new(2969);

    /// <summary>Returns the seconds until a forge nearby bursts, if a heavy blow can still prevent it, or else -1.</summary>
    public static float BreakableBurst(Vector3 from, float reach, out Vector3 at)
    {
        foreach (var smith in SceneQuery.All<PkharmatBoss>())
        {
            if (!smith.bursting || smith.broken || Ground.Distance(smith.At, from) > reach) continue;
            at = smith.At;
            return (float)(smith.Giant.StrikeAt - Clock.Now);
        }
        at = default;
        return -1;
    }

    /// <summary>
    /// Returns how hot the forge burns at so many seconds before it bursts, as <see cref="SmithFire.Heat"/> counts it. It begins at about
    /// the usual heat, 1, and rises to 2.4.
    /// </summary>
    public static float HeatBeforeBurst(float secondsLeft) => 2.4f - .6f * secondsLeft;

    internal static void Show(Vector3 at, Forge moment)
    {
        switch (moment)
        {
            case Forge.Bursts:
                FireWard.ShowBurst(at, 3);
                ShowEruption(at);
                return;
            case Forge.Breaks:
                ShowSlag(at);
                GameFeel.ShakeAt(at, .5f, .4f, 24);
                JuiceKit.PlaySeskaHit(at + Vector3.UnitY * 2, knee: false);
                DamagePopup.SpawnText(at + Vector3.UnitY * 4, "FORGE BROKEN!", new(1, .6f, .15f));
                break;
            default:
                ShowSlag(at);
                FireWard.ShowBurst(at, 3);
                break;
        }
        var fire = SceneQuery.Nearest<SmithFire>(at);
        if (fire != null) fire.PutOut(moment == Forge.Breaks ? ReelSeconds : float.PositiveInfinity);
    }

    /// <summary>Begins a phase: the forge bursts after a wind-up, in which a heavy blow can break it.</summary>
    private IEnumerator<Wait> Transition()
    {
        Tell(Phase == 2
            ? "Pkharmat's forge-fire rises — get back!" : "Pkharmat burns white-hot!");
        Giant.SetSpecialWindup(Windup.Ring, BurstWindup);
        Roar(BurstWindup);
        using var warning = JuiceKit.DangerSector(At, Forward, BurstRadius, 360, BurstWindup, Transform);
        var zone = BurnZone.Add(At, BurstRadius, BurstWindup + .2f);
        Log.Info($"[Pkharmat] attack: fire burst windup {BurstWindup:0.0}s, radius {BurstRadius:0}m");
        var newPhase = Phase;
        (bursting, broken) = (true, false);
        for (var until = Clock.Now + BurstWindup; Clock.Now < until && !broken;)
        {
            SetHeat(HeatBeforeBurst((float)(until - Clock.Now)));
            yield return Wait.Frame;
        }
        bursting = false;
        Giant.EndSpecialWindup();
        if (broken)
        {
            zone.Remove();
            warning.Dispose();
            BreakForge();
            yield return Wait.Seconds(ReelSeconds);
            SetHeat(1);
            if (!transitionDue) Shield(false);
            BeginPhase(newPhase);
            yield break;
        }
        CoopFx.Show(CoopFx.Kind.Slam, At, BurstRadius);
        CoopFx.Show(CoopFx.Kind.Forge, At, flags: (byte)Forge.Bursts);
        SetHeat(1);
        var damage = 1.3f * Slam;
        var dealt = FireWard.Arc(
            Giant.Self, At, Forward, BurstRadius, 360, new(damage, Knockback: 2.4f, IsHeavy: true, IsUnblockable: true), Burn, "burst");
        SpillCoals();
        Shield(false);
        Log.Info($"[Pkharmat] fire burst: {damage:0} per hero, dealt {dealt:0}; phase {Phase} begins");
        BeginPhase(newPhase);
        yield return Wait.Seconds(.6f);
    }

    private void SetHeat(float heat)
    {
        var fire = Get<SmithFire>();
        if (fire != null) fire.Heat = heat;
    }

    /// <summary>Shows flames as high as the smith all around him, and a ring of fire that spreads as far as the burst reaches.</summary>
    private static void ShowEruption(Vector3 at)
    {
        SceneObject eruption = new("ForgeEruption");
        eruption.Transform.Position = at;
        for (var i = 0; i < 12; i++)
        {
            var direction = Vector3.Transform(Vector3.UnitZ, Rotations.About(Vector3.UnitY, i * 30 + FlameDice.Around(9)));
            Burning.MakeFlame(eruption.Transform, FlameDice.Between(1.1f, 1.8f), FlameDice.Between(2.6f, 4.8f), 1).Transform.LocalPosition =
                direction * FlameDice.Between(1.8f, 4.5f);
        }
        var flash = eruption.Add<Light>();
        (flash.Colour, flash.Intensity, flash.Range) = (new(1, .6f, .25f), 5, 16);
        eruption.Destroy(.6f);
        FireRingWave.Launch(null, at, BurstRadius, 2 * FireRingWave.BossSpeed, damage: 0, burn: 0);
        GameFeel.ShakeAt(at, .8f, .6f, 30);
    }

    /// <summary>Shows smoke and chips of slag.</summary>
    private static void ShowSlag(Vector3 at)
    {
        var chest = at + Vector3.UnitY * 3;
        ImpactFx.DeathPuff(chest, 1.6f);
        ImpactFx.RockImpact(chest, 1.6f);
    }

    private void BreakForge()
    {
        SetHeat(0);
        CoopFx.Show(CoopFx.Kind.Forge, At, flags: (byte)Forge.Breaks);
        if (Giant.Rig != null)
        {
            Giant.Rig.Cancel();
            Giant.Rig.Stagger(ReelSeconds, 16);
        }
        SpillCoals();
        Log.Info($"[Pkharmat] forge-break: burst cancelled, reeling {ReelSeconds:0.0}s at x{ReelingTaken}, t={Clock.Now:0.0}");
    }

    /// <summary>Lets the smith use the moves of a new phase. From the second one on he rages.</summary>
    private void BeginPhase(int phase)
    {
        if (phase == 2) Giant.BeginRage();
        (nextRingAt, nextRainAt) = (Clock.Now + 2, Clock.Now + 4);
    }

    /// <summary>Spills coals on four sides, which burn there for a while.</summary>
    private void SpillCoals()
    {
        for (var angle = 45; angle < 360; angle += 90)
            FireWard.Pool(
                At + Vector3.Transform(Vector3.UnitZ, Rotations.About(Vector3.UnitY, angle)) * 4.5f, 2, Slam * BurnShare, 8, Team, burst: true);
    }

    /// <summary>Breathes fire ahead, while the smith slowly turns after his target.</summary>
    private IEnumerator<Wait> Breath()
    {
        const float windup = 1.1f;
        Giant.SetSpecialWindup(Windup.Cone, windup);
        if (Giant.Rig != null) Giant.Rig.Windup(RigAnimator.Action.Roar, windup);
        JuiceKit.PlayGiantShout(At + Vector3.UnitY * 2, Owner.Id);
        using var warning = JuiceKit.DangerSector(At, Forward, BreathRange, BreathArc, windup, Transform);
        var zone = BurnZone.Add(At, BreathRange, windup + BreathSeconds, Forward, BreathArc);
        Log.Info($"[Pkharmat] attack: flame breath windup {windup:0.0}s, {BreathRange:0}m {BreathArc:0} deg");
        yield return Wait.Seconds(windup);
        Giant.EndSpecialWindup();
        FireBreathFx.Show(Transform, BreathSeconds);
        CoopFx.Send(CoopFx.Kind.FireBreath, At, BreathSeconds, reliable: true);
        float dealt = 0, nextTick = 0;
        for (var elapsed = 0f; elapsed < BreathSeconds && !Health.IsDead; elapsed += Clock.Delta)
        {
            Giant.TrackTarget(.15f);
            (zone.Centre, zone.Forward) = (At, Forward);
            if (elapsed >= nextTick)
            {
                nextTick += .25f;
                dealt += FireWard.Arc(
                    Giant.Self, At, Forward, BreathRange, BreathArc, new(.1f * Slam, IsUnblockable: true), Burn, "breath");
            }
            yield return Wait.Frame;
        }
        zone.Remove();
        Log.Info($"[Pkharmat] flame breath dealt {dealt:0}");
        yield return Wait.Seconds(.8f);
    }

    /// <summary>Sends out a ring of fire, and in the last phase a second one behind it.</summary>
    private IEnumerator<Wait> Ring()
    {
        const float windup = 1;
        var rings = Phase == 3 ? 2 : 1;
        Giant.SetSpecialWindup(Windup.Mark, windup);
        if (Giant.Rig != null) Giant.Rig.Windup(RigAnimator.Action.Slam, windup);
        JuiceKit.PlayGiantShout(At + Vector3.UnitY * 2, Owner.Id);
        using var warning = JuiceKit.DangerMarker(At, RingMarkRadius, windup);
        Log.Info($"[Pkharmat] attack: fire ring x{rings}, windup {windup:0.0}s, reach {RingReach:0}m");
        yield return Wait.Seconds(windup);
        Giant.EndSpecialWindup();
        if (Giant.Rig != null) Giant.Rig.Release(.08f, 1);
        for (var i = 0; i < rings && !Health.IsDead; i++)
        {
            if (i > 0) yield return Wait.Seconds(.7f);
            CoopFx.Show(CoopFx.Kind.Slam, At, 3);
            FireRingWave.Launch(Giant.Self, At, RingReach, FireRingWave.BossSpeed, .9f * Slam, Burn);
            CoopFx.Send(CoopFx.Kind.FireRing, At, RingReach, reliable: true);
        }
        nextRingAt = Clock.Now + (Phase == 3 ? 9 : 11) / RageFactor(RageRingRate);
        yield return Wait.Seconds(1);
    }

    /// <summary>Lets balls of fire rain. The first fall on the heroes themselves, the others around them.</summary>
    private IEnumerator<Wait> Rain()
    {
        Giant.SetSpecialWindup(Windup.Cry, 1);
        Roar(1);
        Log.Info($"[Pkharmat] attack: fireball rain, {RainBalls} balls");
        yield return Wait.Seconds(1);
        Giant.EndSpecialWindup();
        var heroes = SceneQuery.All<PlayerController>().Where(static hero => !hero.IsDead).ToArray();
        for (var i = 0; i < RainBalls && heroes.Length > 0 && !Health.IsDead; i++)
        {
            var hero = heroes[i % heroes.Length];
            if (hero == null) continue;
            Vector2 stray = i < heroes.Length ? default : 5 * Chance.InDisc(), lean = 3 * Chance.InDisc();
            var aim = Ground.Flat(hero.Transform.Position + new Vector3(stray.X, 0, stray.Y));
            Drop(aim + new Vector3(lean.X, 16, lean.Y), aim);
            yield return Wait.Seconds(.3f);
        }
        nextRainAt = Clock.Now + 14;
        yield return Wait.Seconds(.6f);
    }

    /// <summary>Throws slag at the target and behind it, to cut off the retreat. Happens while the smith rages.</summary>
    private void ThrowSlag()
    {
        if (Giant.Target == null || !Giant.Target.IsAlive) return;
        var place = Ground.Flat(Giant.Target.Position);
        var offset = Ground.Flat(place - At);
        Run(DropSlag(place));
        Run(DropSlag(place + (offset.Length() > .1f ? offset.Unit() : Vector3.UnitZ) * 3));
    }

    private IEnumerator<Wait> DropSlag(Vector3 spot)
    {
        var flight = Drop(At + Vector3.UnitY * 7, spot);
        Log.Info($"[Pkharmat] forge sparks: slag at ({spot.X:0.0},{spot.Z:0.0}), lands in {flight:0.00}s, t={Clock.Now:0.0}");
        yield return Wait.Seconds(flight);
        if (Health.IsDead) yield break;
        FireWard.Pool(spot, PoolRadius, Slam * BurnShare, PoolSeconds, Team);
        BurnZone.Add(spot, PoolRadius, PoolSeconds);
    }

    /// <summary>Drops a ball of fire, and returns the seconds that it falls.</summary>
    private float Drop(Vector3 from, Vector3 spot)
    {
        const float radius = 2.2f;
        var flight = 1.3f / RunDifficulty.EnemyProjectileSpeed(RunDifficulty.Current);
        if (Giant.Self == null) return flight;
        var ball = UlmarRock.Throw(Giant.Self, from, spot, .7f * Slam, flight, scale: .85f, radius);
        Kindle(ball);
        ball.Unblockable = true;
        BurnZone.Add(spot, radius, flight + .1f);
        return flight;
    }

    private void Roar(float windup)
    {
        if (Giant.Rig != null) Giant.Rig.Windup(RigAnimator.Action.Roar, windup);
        JuiceKit.PlayEverywhere(SharedSound.Roar, At + Vector3.UnitY * 2, Owner.Id);
    }

    private static void Tell(string line) => NewsFeed.TellAll(line, 3);
}
