namespace Roguelike.Network;

public static partial class CoopFx
{
    private static readonly HashSet<Kind> FireSeen = [];

    public static void RegisterClientHandlers(Handlers handlers)
    {
        handlers.Register<FxMessage>(static (_, sent) => HandleFx(sent));
        handlers.Register<RewardMessage>(static (_, sent) => HandleReward(sent));
        handlers.Register<RunMessage>(static (_, sent) => CatchUp(sent));
    }

    internal static void HandleReward(RewardMessage sent) => Herald.Tell(sent.Label, 3);

    /// <summary>Shows what the host has already seen.</summary>
    internal static void HandleFx(FxMessage sent)
    {
        if (!RoguelikeNetworkManager.IsRemoteClient) return;
        var (kind, at, value, flags) = sent;
        if (kind is >= Kind.Fireball and <= Kind.GloryWon && FireSeen.Add(kind)) Log.Info($"[Roguelike] client fire relay: {kind}");
        switch (kind)
        {
            case Kind.Hit: ShowHit(at, value, flags); break;
            case Kind.Slam: UlmarGiant.PlaySlamImpact(at, value > 0 ? value : 3); break;
            case Kind.SpawnDust: JuiceKit.SlamDust(at, value > 0 ? value : 1.2f); break;
            case Kind.RockDeflected:
                DamagePopup.SpawnText(at, "DEFLECTED", new(.55f, .9f, 1), .08f);
                JuiceKit.PlayHit(at, crit: true, pierce: false, crowd: false);
                Log.Info("[Roguelike] rock deflected (relay)");
                break;
            case Kind.PerfectDodge: DamagePopup.SpawnText(at, "PERFECT", new(1, .85f, .25f), .08f); break;
            case Kind.Parry:
                DamagePopup.SpawnText(at, "PARRY", new(.85f, .92f, 1), .08f);
                JuiceKit.PlayClang(at);
                break;
            case Kind.RockIncoming: JuiceKit.DangerMarker(at, flags / 10f, value); break;
            case Kind.RockImpact: UlmarRock.PlayImpact(at, value); break;
            case Kind.BrazierToppled: Brazier.ToppleAt(at); break;
            case Kind.PropRaised: CoopProps.Build((byte)value, at, flags * 2); break;
            case Kind.MillstoneRolled:
                Millstone.Launch(at with { Y = 0 }, Vector3.Transform(Vector3.UnitZ, Turns.About(Vector3.UnitY, flags * 2)), at.Y, value);
                break;
            case Kind.OneEyedTell:
                UlmarGiant.PlayOneEyedTell(at, flags);
                Log.Info("[Roguelike] one-eyed tell (relay)");
                break;
            case Kind.Ignite: Ignite(at, value, hero: (flags & 1) == 0); break;
            case Kind.Abrek: AbrekAmbusher.OnRelay(at, (uint)value, flags); break;
            case Kind.Shove: JuiceKit.PlayBlock(at); break;
            case Kind.Fireball:
                if (RoguelikeNetworkManager.Find((uint)value).OrNull()?.Get<UlmarRock>() is { } rock) rock.MakeFiery(0);
                break;
            case Kind.FirePool:
                FireWard.ShowBurst(at, value);
                HazardPatch.Spawn(at, value, 0, flags, null, null);
                break;
            case Kind.FireRing: FireRingWave.Launch(null, at, value, 9, 0, 0); break;
            case Kind.FireBreath:
                if (Nearest<UlmarGiant>(at) is var breather && breather != null) FireBreathFx.Show(breather.Transform, value);
                break;
            case Kind.Bow: BowVisual.PlayCue((BowCue)flags, at, value); break;
            case Kind.Arrow: Arrow.OnRelay(at, value, flags); break;
            case Kind.HeroTell:
                PlayerController.ShowTell(at, (HeroTell)flags);
                Log.Info($"[Roguelike] hero tell (relay): {(HeroTell)flags}");
                break;
            default: FollowRun(kind, at, value, flags); break;
        }
    }

    /// <summary>Whoever has just joined stands where the party is.</summary>
    private static void CatchUp(RunMessage sent)
    {
        var arenas = Find.First<ArenaMapDirector>();
        if (!RoguelikeNetworkManager.IsRemoteClient || arenas == null) return;
        arenas.BuildAs(sent.Arena);
        if (sent.Wave == 0) return;
        var game = Find.First<RoguelikeGameController>();
        if (game != null) game.SetNetworkWave(sent.Wave);
        Herald.Tell(new News.HostWave(sent.Wave));
    }

    /// <summary>What moves the run itself on.</summary>
    private static void FollowRun(Kind kind, Vector3 at, float value, byte flags)
    {
        var game = Find.First<RoguelikeGameController>();
        var arenas = Find.First<ArenaMapDirector>();
        var number = (int)value;
        switch (kind)
        {
            case Kind.WaveStarted:
                JuiceKit.PlayHorn();
                JuiceKit.PlayDrums();
                Herald.Tell(new News.HostWave(number));
                if (game != null) game.SetNetworkWave(number);
                if (arenas != null) arenas.BuildForWave(number);
                break;
            case Kind.WaveCleared:
                GameFeel.WaveClearSlomo();
                JuiceKit.PlayWaveClear();
                Herald.Tell($"Wave {number} cleared!", 2);
                break;
            case Kind.Countdown:
                Herald.Tell(new News.Countdown(number));
                break;
            case Kind.ChestUnsealed:
                if (Nearest<RewardChest>(at) is var chest && chest != null) chest.Unseal();
                Herald.Tell("The hoard is unsealed!", 2.5f);
                break;
            case Kind.GameOver:
                if (game == null) break;
                game.SetNetworkWave(number);
                game.TriggerGameOver();
                break;
            case Kind.ExitOpened:
                RouteTrail.MoveTo((int)at.X, (int)at.Y);
                if (arenas != null) arenas.OpenPassages(RouteMap.Unpack(flags), number);
                Herald.Tell("The way is open!", 2.5f);
                Log.Info("[Roguelike] passages opened (relay)");
                break;
            case Kind.MapTransition:
                var (tier, index) = ((int)at.X, (int)at.Y);
                RouteTrail.MoveTo(tier, index);
                if (arenas != null) arenas.FollowThrough(new(tier, index), (RouteNode)flags, number);
                WaveManager.ShowRouteArrival((RouteNode)flags);
                Log.Info($"[Roguelike] passage committed (relay): {(RouteNode)flags} (tier {tier})");
                break;
            case Kind.Reinforcements: WaveManager.RemotePendingFoes = number; break;
            case Kind.HostPause:
                var paused = value > .5f;
                Herald.Tell(paused ? "Paused by host" : "Resumed", paused ? 3600 : 1.5f);
                Log.Info($"[Roguelike] client: host {(paused ? "paused" : "resumed")} the game");
                break;
            case Kind.GloryWon: MetaProgress.BankGlory(number); break;
            case Kind.Pvp:
                if (PvpMatch.Current != null) PvpMatch.Current.OnRelay(value, flags);
                break;
        }
    }

    private static void ShowHit(Vector3 at, float dealt, byte flags)
    {
        bool crit = (flags & 1) != 0, hostile = (flags & 2) != 0, heavy = (flags & 4) != 0, bleed = (flags & 8) != 0;
        DamagePopup.Spawn(at, dealt, crit, hostile, bleed);
        if (bleed) return;
        var body = UnpackBody(flags);
        var forward = Camera.Main is var camera && camera != null ? camera.Transform.Forward : Vector3.UnitZ;
        JuiceKit.PlayHit(at, crit, pierce: false, crowd: false);
        JuiceKit.Blood(at, forward, heavy, crit, body);
        ImpactFx.HitSpark(at, forward, heavy, crit, hostile, overhead: heavy);
        BloodSplats.Wound(at, forward, heavy, body);
        if (RoguelikeHarness.Active && body > 1.3f) Log.Info($"[Gore] client big-body spray {body:0.0}");
    }

    private static void Ignite(Vector3 at, float seconds, bool hero)
    {
        var victim = Nearest<CombatTargetComponent>(at, target => target.Get<PlayerController>() != null == hero);
        if (victim != null && (hero || Vector3.DistanceSquared(victim.Position, at) < 9)) Burning.ShowOn(victim, seconds);
    }

    private static T? Nearest<T>(Vector3 at, Predicate<T>? fits = null)
        where T : Component
    {
        T? nearest = null;
        var best = float.PositiveInfinity;
        foreach (var candidate in SceneQuery.All<T>())
        {
            if (candidate == null || fits?.Invoke(candidate) == false) continue;
            var distance = Vector3.DistanceSquared(candidate.Transform.Position, at);
            if (distance < best) (nearest, best) = (candidate, distance);
        }
        return nearest;
    }
}
