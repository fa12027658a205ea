namespace Roguelike.Foes;

public sealed partial class AbrekAmbusher
{
    /// <summary>Metres behind the prey at which the ambusher lurks, at first and after a while.</summary>
    private const float StalkRadius = 9.5f, CloserRadius = 8;

    /// <summary>Metres a second.</summary>
    private const float StalkSpeed = 4.4f, FleeSpeed = 6.5f;

    private const float FleeSeconds = 4;

    /// <summary>Seconds between two whistles, give or take half a second.</summary>
    private const float WhistleEvery = 3;

    /// <summary>Seconds that the ambusher lurks at least before he leaps: usually, and in a run that asks for him.</summary>
    private const float MinStalk = 6, ForcedMinStalk = 4;

    /// <summary>Metres from which the ambusher leaps.</summary>
    private const float PounceMin = 6, PounceMax = 10.5f;

    private double nextWhistle, nextPick;
    private BodyWalking footing;

    /// <summary>Brings the ambusher into a wave after some seconds, if foes are still alive in it.</summary>
    public static IEnumerator<Wait> Haunt(
        WaveManager waves, int wave, Func<Vector3> spot, float health, float damageScale)
    {
        var forced = Forced;
        if (wave < (forced ? 1 : FoeKind.Abrek.FirstWave)) yield break;
        yield return Wait.Seconds(forced ? 4 : Chance.Between(8, 14));
        while (waves != null && waves.WaveNumber == wave && waves.AliveCount > 0)
        {
            if (Current == null && Clock.Now >= readyAt)
            {
                Spawn(waves, spot(), health, damageScale);
                if (!forced) yield break;
            }
            yield return Wait.Seconds(1);
        }
    }

    public static AbrekAmbusher Spawn(WaveManager waves, Vector3 at, float health, float damageScale)
    {
        var template = FoeKind.Abrek.Body;
        var made = template.Spawn(at, Quaternion.Identity);
        made.Name = "Abrek";
        var thrall = made.Get<ThrallWarrior>();
        if (thrall != null)
        {
            // He has a thrall's body and health, but moves and strikes by himself.
            thrall.Configure(health, 0, StalkSpeed);
            thrall.Enabled = false;
        }
        RoguelikeNetworkManager.Share(made, template);
        var he = made.Add<AbrekAmbusher>();
        (he.waves, he.damageScale) = (waves, damageScale);
        Current = he;
        Log.Info($"{LogMarkers.Abrek} arrived (wave {waves.WaveNumber}, {health:F0} hp, damage x{damageScale:F2})");
        return he;
    }

    private void Stalk()
    {
        if (waves == null || waves.AliveCount == 0)
        {
            Leave("the wave is over");
            return;
        }
        if (Clock.Now >= nextPick)
        {
            nextPick = Clock.Now + .5f;
            var before = prey;
            prey = MostIsolatedHero();
            if (prey != null && prey != before) Log.Info($"{LogMarkers.Abrek} stalking {prey.Name}");
        }
        if (prey == null) return;
        var preyBody = prey.Transform;
        var toPrey = Ground.Flat(preyBody.Position - At);
        var toPost = Ground.Flat(preyBody.Position - preyBody.Forward * (Elapsed > 20 ? CloserRadius : StalkRadius) - At);
        if (toPost.Length() > .6f) Walk(toPost.Unit(), StalkSpeed);
        Turn(preyBody.Position - At, 420);
        if (Clock.Now >= nextWhistle)
        {
            nextWhistle = Clock.Now + WhistleEvery + Chance.Between(-.5f, .5f);
            Whistle(At);
            Relay(Cue.Whistle);
            Log.Info(LogMarkers.Abrek + " whistle");
        }
        if (toPrey.Length() is >= PounceMin and <= PounceMax && Elapsed >= (Forced ? ForcedMinStalk : MinStalk)
            && !prey.IsDodging && LivingPrey() != null) Reveal(toPrey.Length());
    }

    /// <summary>Returns the hero who is farthest from all friends.</summary>
    private static PlayerController? MostIsolatedHero()
    {
        PlayerController? loneliest = null;
        var best = float.NegativeInfinity;
        foreach (var hero in SceneQuery.All<PlayerController>())
        {
            if (!IsUp(hero) || hero.IsConcealed) continue;
            // Metres to the nearest friend. Without any friend, a hero counts as this far from all.
            var isolation = 60f;
            foreach (var other in SceneQuery.All<PlayerController>())
                if (other != hero && IsUp(other))
                    isolation = MathF.Min(isolation, Vector3.Distance(other.Transform.Position, hero.Transform.Position));
            foreach (var kinsman in SceneQuery.All<AllyFollower>())
                if (kinsman.Get<CombatTargetComponent>() is { IsAlive: true })
                    isolation = MathF.Min(isolation, Vector3.Distance(kinsman.Transform.Position, hero.Transform.Position));
            // An unattended run can ask for the heroes of guests to be hunted first.
            if (Forced && GameSwitches.Abrek.Is("remote") && hero.ViewOwnedRemotely) isolation += 100;
            if (isolation > best) (loneliest, best) = (hero, isolation);
        }
        return loneliest;

        static bool IsUp(PlayerController hero) => !hero.IsDead;
    }

    private void Flee()
    {
        var hero = SceneQuery.Nearest<PlayerController>(At);
        var away = hero != null ? Ground.Flat(At - hero.Transform.Position) : default;
        if (away.LengthSquared() < .01f) away = Transform.Forward;
        Walk(away.Unit(), FleeSpeed);
        Turn(away, 600);
        if (Elapsed >= FleeSeconds) Leave("fled");
    }

    private void Walk(Vector3 direction, float speed)
    {
        if (body != null && body.Enabled) footing.WalkSmoothly(body, SteerAssist.Around(At, direction, 2.5f) * speed);
    }

    private static void PlayOwn(Vector3 at, string sound, string clip, float height, float volume, float pitch, int priority) => JuiceKit.PlayClip(
        sound, JuiceKit.Clips.First(clip), at + Vector3.UnitY * height, volume, pitch, priority);
}
