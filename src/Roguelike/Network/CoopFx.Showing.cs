namespace Roguelike.Network;

public static partial class CoopFx
{
    /// <summary>Greatest numbers that are accepted from a host.</summary>
    private const float MostDamage = 1e6f, MostWave = 9999;

    /// <summary>Greatest number of an object that is accepted, since a float can't hold greater ones exactly.</summary>
    private const float MostId = 1 << 24;

    /// <summary>Metres.</summary>
    private const float LongestLane = 100, WidestWall = 10;

    /// <summary>Most seconds that a fire burns.</summary>
    private const int LongestFire = 20;

    /// <summary>Most walls of stones that stand at once.</summary>
    private const int MostWalls = 40;

    /// <summary>Weight of messages that let a guest's machine build an arena.</summary>
    private const int ArenaWeight = 100;

    /// <summary>Most momentary effects that are shown in one frame. More arrive only after a standstill, and then they are over.</summary>
    private const int MaxEffectsPerFrame = 40;

    /// <summary>Most seconds by which a fleeting effect may be late. More are only after an outage, and then all would come at once.</summary>
    private const float LongestDelay = 1;

    /// <summary>Most messages in a second that move the run on. No real run sends as many.</summary>
    private const int MaxEssentialPerSecond = 1000;

    /// <summary>Greatest weight of the effects in a second that stay on the ground for a while. No real run reaches it.</summary>
    private const int MaxLastingPerSecond = 300;

    private static readonly HashSet<Kind> FireSeen = [];
    // What has arrived in the current frame and second.
    private static int countedFrame, effectsThisFrame, essentialThisSecond, lastingThisSecond;
    private static double secondStartedAt;

    /// <summary>
    /// How a guest's machine shows each kind, and within which limits. To fit into the flags, angles are sent in steps of two degrees, and
    /// short times in tenths of a second.
    /// </summary>
    private static readonly Dictionary<Kind, Row> Rows = new()
    {
        [Kind.Hit] = new(MaxValue: MostDamage, ShowHit),
        [Kind.PierceHit] = new(MostDamage, ShowHit),
        [Kind.CrowdHit] = new(MostDamage, ShowHit),
        [Kind.Slam] = new(30, static sent => UlmarGiant.PlaySlamImpact(sent.Position, sent.Value > 0 ? sent.Value : 3)),
        [Kind.SpawnDust] = new(5, static sent => JuiceKit.SlamDust(sent.Position, sent.Value > 0 ? sent.Value : 1.2f)),
        [Kind.WaveStarted] = new(MostWave, static sent => BeginWave(sent.Number, difficulty: sent.Flags), IsEssential: true, Weight: ArenaWeight),
        [Kind.WaveCleared] = new(MostWave, static sent =>
        {
            GameFeel.WaveClearSlomo();
            JuiceKit.StopWarBed();
            JuiceKit.PlayWaveClear();
            NewsFeed.Tell($"Wave {sent.Number} cleared!", 2);
        }, IsEssential: true),
        [Kind.Countdown] = new(99, static sent => NewsFeed.Tell(new News.Countdown(sent.Number))),
        [Kind.ChestUnsealed] = new(0, static sent =>
        {
            var chest = SceneQuery.Nearest<RewardChest>(sent.Position);
            if (chest != null) chest.Unseal();
            NewsFeed.Tell("The hoard is unsealed!", 2.5f);
        }, IsEssential: true),
        [Kind.GameOver] = new(MostWave, EndRun, IsEssential: true),
        [Kind.PerfectDodge] = new(0, static sent => DamagePopup.SpawnText(sent.Position, "PERFECT", new(1, .85f, .25f))),
        [Kind.RockDeflected] = new(0, static sent =>
        {
            DamagePopup.SpawnText(sent.Position, "DEFLECTED", new(.55f, .9f, 1));
            JuiceKit.PlayHit(sent.Position, crit: true, pierce: false, crowd: false);
        }, Note: static _ => "rock deflected (relay)"),
        [Kind.ExitOpened] = new(MostWave, OpenExits, IsEssential: true, Weight: ArenaWeight, Note: static _ => "passages opened (relay)"),
        [Kind.MapTransition] = new(MostWave, FollowParty, IsEssential: true, Weight: ArenaWeight,
            Note: static sent => $"passage committed (relay): {(RouteNode)sent.Flags} (tier {(int)sent.Position.X})"),
        [Kind.BrazierToppled] = new(0, static sent => Brazier.ToppleAt(sent.Position), IsEssential: true),
        [Kind.PropRaised] = new(byte.MaxValue, static sent => CoopProps.Build((byte)sent.Value, sent.Position, sent.Flags * 2), IsEssential: true),
        [Kind.Parry] = new(0, static sent =>
        {
            DamagePopup.SpawnText(sent.Position, "PARRY", new(.85f, .92f, 1));
            JuiceKit.PlayClang(sent.Position);
        }),
        [Kind.RockImpact] = new(10, static sent => UlmarRock.PlayImpact(sent.Position, sent.Value)),
        [Kind.MillstoneRolled] = new(60, static sent => Millstone.Launch(
            Ground.Flat(sent.Position), Vector3.Transform(Vector3.UnitZ, Rotations.About(Vector3.UnitY, sent.Flags * 2)),
            Math.Clamp(sent.Position.Y, 0, LongestLane), sent.Value, RoguelikeNetworkManager.HeadStart(sent.Since)), MinValue: 5, Weight: 20),
        [Kind.OneEyedTell] = new(0, static sent => UlmarGiant.PlayOneEyedTell(sent.Position, sent.Flags), Note: static _ => "one-eyed tell (relay)"),
        [Kind.Ignite] = new(MostId, static sent =>
        {
            if (Body(sent).OrNull() is { } victim) Burning.ShowOn(victim, MathF.Max(SecondsLeft(sent, sent.Flags / 10f), 0));
        }, Weight: 1),
        [Kind.Abrek] = new(MostId, static sent => AbrekAmbusher.OnRelay(sent.Position, (uint)sent.Value, sent.Flags), IsEssential: true),
        [Kind.Reinforcements] = new(9999, static sent => WaveManager.RemotePendingFoes = sent.Number, IsEssential: true),
        [Kind.HostPause] = new(1, static sent => ShowHostPause(sent.Value > .5f), IsEssential: true,
            Note: static sent => $"client: host {(sent.Value > .5f ? "paused" : "resumed")} the game"),
        [Kind.Shove] = new(0, static sent => JuiceKit.PlayBlock(sent.Position)),
        [Kind.Fireball] = new(MostId, static sent =>
        {
            if (RoguelikeNetworkManager.Find((uint)sent.Value).OrNull()?.Get<UlmarRock>() is { } rock) rock.MakeFiery(0);
        }),
        [Kind.FirePool] = new(20, static sent =>
        {
            FireWard.ShowBurst(sent.Position, sent.Value);
            BurnGround(sent, Math.Clamp((int)sent.Flags, 1, LongestFire));
        }, Weight: 5),
        [Kind.FireRing] = new(30, static sent => FireRingWave.Launch(
            null, sent.Position, sent.Value, FireRingWave.BossSpeed, damage: 0, burn: 0, RoguelikeNetworkManager.HeadStart(sent.Since)), Weight: 20),
        [Kind.FireBreath] = new(5, static sent =>
        {
            var breather = SceneQuery.Nearest<UlmarGiant>(sent.Position);
            if (breather != null) FireBreathFx.Show(breather.Transform, sent.Value);
        }, Weight: 20, IsFleeting: true),
        [Kind.GloryWon] = new(MostWave, static sent =>
        {
            if (GuestRewardLimits.Current is { } rewards && rewards.Glory(sent.Number) is > 0 and var glory) MetaProgress.BankGlory(glory);
        }, IsEssential: true),
        [Kind.Bow] = new(1, static sent => BowVisual.PlayCue((BowCue)sent.Flags, sent.Position, sent.Value)),
        [Kind.Arrow] = new(MostId, static sent => Arrow.OnRelay(sent.Position, sent.Value, sent.Flags), MinValue: -360, Weight: 1,
            IsFleeting: true),
        [Kind.Pvp] = new(1e5f, static sent =>
        {
            if (PvpMatch.Current != null) PvpMatch.Current.OnRelay(sent.Value, sent.Flags);
        }, IsEssential: true, MinValue: -1),
        [Kind.HeroTell] = new(0, static sent => PlayerController.ShowTell(sent.Position, (HeroTell)sent.Flags), Weight: 5,
            Note: static sent => $"hero tell (relay): {(HeroTell)sent.Flags}"),
        [Kind.Embers] = new(20, static sent => BurnGround(sent, MathF.Max(sent.Flags, 1) / 10), Weight: 5),
        [Kind.OathCircle] = new(60, static sent =>
            HearthChainAbility.Draw(sent.Position, sent.Flags / 10f).Destroy(SecondsLeft(sent, sent.Value)), Weight: 10),
        [Kind.StoneWall] = new(60, StackStones, IsEssential: true),
        [Kind.Leap] = new(MostId, static sent =>
        {
            if (Body(sent).OrNull() is { } hero) hero.Run(MountainLeapAbility.LiftFigure(hero.Transform));
        }, IsFleeting: true),
        [Kind.Sound] = new(MostId, static sent => JuiceKit.Play((SharedSound)sent.Flags, sent.Position, sent.Value)),
        [Kind.SeskaAims] = new(5, static sent => SeskaMoves.ShowAim(sent.Position, sent.Value, sent.Flags), Weight: 10),
        [Kind.SeskaLands] = new(0, static sent => SeskaMoves.ShowLanding(sent.Position, sent.Flags), Weight: 10),
        [Kind.Forge] = new(0, static sent => PkharmatBoss.Show(sent.Position, (PkharmatBoss.Forge)sent.Flags), Weight: 20),
        [Kind.Number] = new(MostDamage, static sent => DamagePopup.Spawn(sent.Position, sent.Value, crit: false, hostileHit: sent.Flags != 0)),
        [Kind.Glow] = new(0, static sent => JuiceKit.RewardGlow(sent.Position), Weight: 5),
        [Kind.Shimmer] = new(MostId, static sent => Body(sent).OrNull()?.Get<HitFlash>().OrNull()?.Shimmer(
            new(sent.Position.X, sent.Position.Y, sent.Position.Z), sent.Flags / 10f)),
        [Kind.Blade] = new(MostId, static sent =>
        {
            if (Body(sent).OrNull() is { } prey) prey.Run(KinzhalThrowAbility.FlyBlade(sent.Position, prey.AimPoint.Position));
        }, IsFleeting: true),
        [Kind.Scarf] = new(MostId, static sent =>
        {
            if (Body(sent).OrNull() is { } hero) hero.Run(KortaliAbility.FlyScarf(hero.Position, sent.Position, sent.Flags / 10f));
        }, Weight: 10),
        [Kind.Slash] = new(360, static sent => PlayerController.ShowSlash(sent.Position, sent.Value, sent.Flags), MinValue: -360),
        [Kind.Falcon] = new(MostId, static sent =>
        {
            if (Body(sent).OrNull() is { } prey) prey.Run(FalconSkill.Dive(sent.Position, prey));
        }, IsFleeting: true),
    };

    public static void RegisterClientHandlers(Handlers handlers)
    {
        handlers.Register<FxMessage>(static (_, sent) => HandleFx(sent));
        handlers.Register<DangerMessage>(static (_, sent) =>
        {
            if (sent.Danger.Seconds <= 0) EndWarning(sent.Danger);
            else if (!IsTooMuch(weight: 5))
            {
                var secondsLeft = MathF.Max(sent.Danger.Seconds - RoguelikeNetworkManager.HeadStart(sent.Since), 0);
                (sent.Danger with { Seconds = secondsLeft }).Show(RoguelikeNetworkManager.Find(sent.Under).OrNull()?.Transform);
            }
        });
        handlers.Register<ShoutMessage>(static (_, sent) =>
        {
            if (!IsTooMuch()) DamagePopup.SpawnText(sent.At, sent.Text, sent.Colour);
        });
        handlers.Register<RewardMessage>(static (_, sent) => HandleReward(sent));
        handlers.Register<RunMessage>(static (_, sent) =>
        {
            if (!IsTooMuch(ArenaWeight, essential: true)) CatchUp(sent);
        });
    }

    internal static void HandleReward(RewardMessage sent) => NewsFeed.Tell(sent.Label, 3);

    /// <summary>Shows an effect that the host has already seen, with its value limited to what the game itself sends.</summary>
    internal static void HandleFx(FxMessage sent)
    {
        if (!RoguelikeNetworkManager.IsRemoteClient || !Rows.TryGetValue(sent.Kind, out var row)) return;
        if (row.IsFleeting && RoguelikeNetworkManager.HeldUp(sent.Since) > LongestDelay || IsTooMuch(row.Weight, row.IsEssential)) return;
        if (sent.Kind is >= Kind.Fireball and <= Kind.GloryWon && FireSeen.Add(sent.Kind))
            Log.Info($"[Roguelike] client fire relay: {sent.Kind}");
        sent = sent with { Value = Math.Clamp(sent.Value, row.MinValue, row.MaxValue) };
        row.Show(sent);
        if (row.Note is { } note) Log.Info($"[Roguelike] {note(sent)}");
    }

    /// <summary>
    /// Counts a message, and returns whether there are too many to show it. Throws if there are too many that the run can't do without.
    /// </summary>
    private static bool IsTooMuch(int weight = 0, bool essential = false)
    {
        if (countedFrame != Clock.Frame) (countedFrame, effectsThisFrame) = (Clock.Frame, 0);
        if (Clock.RealNow - secondStartedAt > 1) (secondStartedAt, essentialThisSecond, lastingThisSecond) = (Clock.RealNow, 0, 0);
        if (!essential)
        {
            if (weight == 0 && ++effectsThisFrame > MaxEffectsPerFrame) return true;
            lastingThisSecond += weight;
            return lastingThisSecond > MaxLastingPerSecond;
        }
        essentialThisSecond += 1 + weight;
        if (essentialThisSecond <= MaxEssentialPerSecond) return false;
        throw new WireException("the host reports more changes of the run than there can be");
    }

    /// <summary>Returns the body that a message is about, if its value is that body's number in the session.</summary>
    private static CombatTargetComponent? Body(FxMessage sent) =>
        RoguelikeNetworkManager.Find((uint)sent.Value).OrNull()?.Get<CombatTargetComponent>();

    /// <summary>
    /// Returns for how many more seconds something lasts. Below 0 it is over, since a guest whose machine stood still hears of it late.
    /// </summary>
    /// <param name="seconds">How long it lasts in all.</param>
    private static float SecondsLeft(FxMessage sent, float seconds) => seconds - RoguelikeNetworkManager.HeldUp(sent.Since);

    private static void BurnGround(FxMessage sent, float seconds)
    {
        if (SecondsLeft(sent, seconds) is > 0 and var left) HazardPatch.Spawn(sent.Position, sent.Value, 0, left);
    }

    private static void ShowHit(FxMessage sent)
    {
        var (kind, at, dealt, flags, _) = sent;
        bool crit = (flags & CritHit) != 0, hostile = (flags & HostileHit) != 0, heavy = (flags & HeavyHit) != 0, bleed = (flags & BleedHit) != 0;
        DamagePopup.Spawn(at, dealt, crit, hostile, bleed);
        if (bleed) return;
        var body = UnpackBody(flags);
        var camera = Camera.Main;
        var forward = camera != null ? camera.Transform.Forward : Vector3.UnitZ;
        JuiceKit.PlayHit(at, crit, kind == Kind.PierceHit, kind == Kind.CrowdHit);
        JuiceKit.Blood(at, forward, heavy, crit, body);
        ImpactFx.HitSpark(at, forward, heavy, crit, hostile, overhead: heavy);
        BloodSplats.Wound(at, forward, heavy, body);
        if (RoguelikeHarness.Active && body > 1.3f) Log.Info($"[Gore] client big-body spray {body:0.0}");
    }

    private static void EndWarning(Danger over)
    {
        if (IsTooMuch(weight: 1)) return;
        // After a standstill a warning may end in the frame in which it has arrived.
        foreach (var sign in Find.All<DangerMarkerPulse>())
            if (sign != null && sign.SharedDanger?.Over() == over) sign.Dispose();
    }

    /// <summary>Raises a wall of stones, or removes one: a wall that lasts for no time has come down.</summary>
    private static void StackStones(FxMessage sent)
    {
        var at = Ground.Flat(sent.Position);
        if (sent.Value > 0)
        {
            if (SceneQuery.All<FieldStoneWall>().Length < MostWalls)
                FieldStonesAbility.Raise(
                    at, sent.Flags * 2, Math.Clamp(sent.Position.Y, 0, WidestWall), SecondsLeft(sent, sent.Value), 0, null);
            return;
        }
        var fallen = SceneQuery.Nearest<FieldStoneWall>(at, wall => Ground.Distance(wall.Transform.Position, at) < 1);
        if (fallen != null) fallen.Owner.Destroy();
    }

    /// <param name="MaxValue">Greatest value that the game itself sends.</param>
    /// <param name="IsEssential">Whether something that lasts depends on it, so that it can't be left out.</param>
    /// <param name="Note">Returns what a guest's log says about it.</param>
    /// <param name="Weight">How much it leaves behind for a while, or has to build.</param>
    /// <param name="IsFleeting">Whether it is over so soon that it isn't shown after an outage.</param>
    private sealed record Row(
        float MaxValue, Action<FxMessage> Show, bool IsEssential = false, float MinValue = 0, Func<FxMessage, string>? Note = null, int Weight = 0,
        bool IsFleeting = false);
}
