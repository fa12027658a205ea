namespace Roguelike.Network;

/// <summary>Sends a guest's input to the host, and handles it there.</summary>
public sealed partial class HeroNetwork
{
    /// <summary>Seconds between two lines of the log about the input.</summary>
    private const float LogEvery = 5;

    private const float JoinTimeoutSeconds = 10;

    /// <summary>Most degrees that one record of input can tilt the view.</summary>
    private const float WidestTilt = 360;

    /// <summary>Seconds without a word from a player's machine after which his hero stops.</summary>
    private const float SilenceSeconds = .5f;

    /// <summary>Seconds between two records of input, so that a host who stood still for a while doesn't find thousands of them.</summary>
    private const float SendEvery = 1 / 60f;

    private const int LongestId = 64;

    private readonly RemoteCall<PlayerCommands> sendCommands;
    private readonly RemoteCall<Joining> applyMeta, applyLoadout;
    private readonly NetworkPlayerCommandSource unsent = new();
    private NetworkPlayerCommandSource? remoteSource;
    private RoguelikeGameController? game;
    private bool joined;
    private double nextSampleLog, nextReceiptLog, nextSend;
    private int receivedLights, receivedHeavies, receivedDodges, receivedLocks;

    /// <summary>
    /// Degrees by which a guest has turned his view, without whole turns. On his machine it counts what he has sent, on the host's what has
    /// arrived.
    /// </summary>
    private float turned;

    /// <summary>Identifies this player on this machine, the same in every session.</summary>
    public static string LocalPlayerId
    {
        get
        {
            if (GameSwitches.PlayerId.IsSet) return GameSwitches.PlayerId.Text;
            var known = Preferences.GetString(PlayerIdKey);
            if (known.Length > 0) return known;
            known = Guid.NewGuid().ToString("N");
            Preferences.SetString(PlayerIdKey, known);
            Preferences.Save();
            return known;
        }
    }

    /// <summary>On the host: identifies the player of this hero, once he has joined.</summary>
    public string? PlayerId { get; set; }

    /// <summary>Reads the input of this machine's player.</summary>
    public IPlayerCommandSource? LocalSampler { get; set; } = new KeyboardCommandSource();

    public void CmdSendCommands(PlayerCommands commands) => sendCommands.Invoke(commands);

    /// <summary>Asks to join a run, with this player's village as it is saved, his id and the class that he has chosen.</summary>
    public void CmdApplyMeta(string save, string playerId, int chosen) => applyMeta.Invoke(new(save, playerId, chosen));

    /// <summary>Asks to join a match, with the boons that this player has picked, his id and the class that he has chosen.</summary>
    public void CmdApplyLoadout(string picks, string playerId, int chosen) => applyLoadout.Invoke(new(picks, playerId, chosen));

    protected override void OnServerStart()
    {
        if (Identity.OwnerConnection is not { IsLocal: false }) return;
        arriving.Value = true;
        ShowArrival();
        remoteSource = new();
        controller.CommandSource = remoteSource;
        controller.ViewOwnedRemotely = true;
        if (controller.Health != null) controller.Health.OnDeath += remoteSource.Clear;
        Run(AwaitJoining());
    }

    protected override void OnClientStart()
    {
        if (IsReplica) controller.Enabled = false;
        ShowColour();
        ShowArrival();
    }

    protected override void OnLocalPlayerStart()
    {
        game = Find.First<RoguelikeGameController>();
        if (game != null)
        {
            game.BindHero(controller);
            // He may have opened his village while he waited.
            game.CloseHome();
            game.StartRun();
        }
        if (!IsReplica) return;
        if (PvpMatch.Active) CmdApplyLoadout(BossTrial.Describe(PvpMatch.Picks), LocalPlayerId, (int)HeroClasses.Selected);
        else CmdApplyMeta(MetaSave.Current.ToJson(), LocalPlayerId, (int)HeroClasses.Selected);
    }

    private static void RegisterCalls()
    {
        Codecs.Register<PlayerCommands>(
            static (to, pressed) =>
            {
                to.Float(pressed.Move.X);
                to.Float(pressed.Move.Y);
                to.Bool(pressed.LightAttack);
                to.Bool(pressed.HeavyAttack);
                to.Bool(pressed.HeavyHeld);
                to.Bool(pressed.Dodge);
                to.Bool(pressed.Guard);
                to.Byte(pressed.AbilityPresses);
                to.Float(pressed.CameraYawDelta);
                to.Float(pressed.CameraPitchDelta);
                to.Bool(pressed.ToggleLockOn);
                to.Bool(pressed.CycleTarget);
            },
            static from => new()
            {
                // No device lets a player walk faster.
                Move = Vector2.Clamp(new(from.Float(), from.Float()), new(-1), new(1)),
                LightAttack = from.Bool(),
                HeavyAttack = from.Bool(),
                HeavyHeld = from.Bool(),
                Dodge = from.Bool(),
                Guard = from.Bool(),
                AbilityPresses = from.Byte(),
                // A machine that stood still may send several turns at once. Only where they end counts, and a limit would change that.
                CameraYawDelta = from.Float() % 360,
                CameraPitchDelta = Math.Clamp(from.Float(), -WidestTilt, WidestTilt),
                ToggleLockOn = from.Bool(),
                CycleTarget = from.Bool(),
            });
        Codecs.Register<Joining>(
            static (to, joiner) =>
            {
                to.Text(joiner.Brought);
                to.Text(joiner.PlayerId);
                to.Signed(joiner.Chosen);
            },
            static from => new(from.Text(), from.Text(), from.Int()));
        Codecs.Register<DeedNews>(
            static (to, deed) =>
            {
                to.Text(deed.Id);
                to.Signed(deed.Amount);
                to.Signed(deed.Level);
            },
            static from => new(from.Text(), from.Int(), from.Int()));
    }

    private (RemoteCall<PlayerCommands>, RemoteCall<Joining>, RemoteCall<Joining>) PreparePlayerCalls() =>
    (
        Call<PlayerCommands>(CallWay.ToServer, nameof(CmdSendCommands), ReceiveCommands),
        Call<Joining>(CallWay.ToServer, nameof(CmdApplyMeta), JoinRun),
        Call<Joining>(CallWay.ToServer, nameof(CmdApplyLoadout), JoinMatch));

    /// <summary>Called every frame on a guest's machine. Aims the bow, turns the view and sends the player's input.</summary>
    private void Play()
    {
        if (LocalSampler.OrNull() is not { } sampler) return;
        var session = Identity.Session!;
        var draw = aimSince.Value >= 0 ? BowShot.DrawT((float)(session.Time - aimSince.Value), aimSpeed.Value) : -1;
        controller.WireAim(draw, TargetOf(aimTargetNetId.Value));
        var logs = Clock.RealNow >= nextSampleLog;
        if (logs) nextSampleLog = Clock.RealNow + LogEvery;
        if (controller.Health != null && controller.Health.IsDead)
        {
            if (logs) Log.Info("[Roguelike] client sampler idle: hero fallen");
            return;
        }
        var pressed = game == null || game.State == RunState.Playing ? sampler.ReadCommands() : default;
        var yawBefore = controller.CameraYaw;
        controller.ApplyLookDelta(pressed.CameraYawDelta, pressed.CameraPitchDelta);
        controller.TurnViewTowardLock();
        pressed.CameraYawDelta = controller.CameraYaw - yawBefore;
        unsent.Push(pressed);
        if (Clock.RealNow >= nextSend)
        {
            nextSend = Math.Max(nextSend + SendEvery, Clock.RealNow);
            var sent = unsent.ReadCommands();
            turned = (turned + sent.CameraYawDelta) % 360;
            CmdSendCommands(sent);
        }
        if (logs) Log.Info($"[Roguelike] client sampler {sampler.GetType().Name} move={pressed.Move} yaw={controller.CameraYaw:F0}");
    }

    private void ReceiveCommands(PlayerCommands pressed)
    {
        turned = (turned + pressed.CameraYawDelta) % 360;
        // Keys that a player presses while his hero lies there, or while the host pauses, mustn't all take effect afterwards.
        if (controller.IsDead) pressed = NetworkPlayerCommandSource.OnlyView(pressed);
        else if (Find.First<RoguelikeGameController>() is { State: RunState.Paused })
            pressed = NetworkPlayerCommandSource.OnlyView(pressed) with { Move = pressed.Move, HeavyHeld = pressed.HeavyHeld, Guard = pressed.Guard };
        remoteSource?.Push(pressed);
        if (pressed.LightAttack) receivedLights++;
        if (pressed.HeavyAttack) receivedHeavies++;
        if (pressed.Dodge) receivedDodges++;
        if (pressed.ToggleLockOn) receivedLocks++;
        if (Clock.RealNow < nextReceiptLog) return;
        nextReceiptLog = Clock.RealNow + LogEvery;
        Log.Info(
            $"[Roguelike] host received move={pressed.Move} source={(remoteSource is null ? "NULL" : "wired")} yaw={controller.CameraYaw:F0} "
            + $"presses light={receivedLights} heavy={receivedHeavies} dodge={receivedDodges} lock={receivedLocks}");
    }

    /// <summary>Takes a player into the run, with the upgrades of his own village.</summary>
    private void JoinRun(Joining joiner)
    {
        if (!Admit(joiner, !PvpMatch.Active, "a co-op player reached a PvP session")) return;
        MetaProgress.ApplyToHero(controller, MetaSave.FromJson(joiner.Brought), "joined player's");
        CoopSeats.Seat(this);
        var waves = Find.First<WaveManager>();
        if (waves != null) waves.CatchUpDrills(controller);
    }

    private void JoinMatch(Joining joiner)
    {
        if (!Admit(joiner, PvpMatch.Active, "a PvP player reached a co-op session")) return;
        CoopSeats.Seat(this);
        PvpMatch.Current!.Enlist(controller, Colour, BossTrial.Parse(joiner.Brought));
    }

    /// <summary>Disconnects a machine that doesn't say in time who plays on it.</summary>
    private IEnumerator<Wait> AwaitJoining()
    {
        yield return Wait.RealSeconds(JoinTimeoutSeconds);
        if (Colour == 0) Identity.OwnerConnection?.Disconnect();
    }

    /// <summary>Whether a player may join. He can ask only once, and must have come to the right kind of session.</summary>
    private bool Admit(Joining joiner, bool welcome, string mistake)
    {
        if (joined) return false;
        joined = true;
        if (!welcome)
        {
            Log.Warning($"[Roguelike] {mistake}: refused");
            Identity.OwnerConnection?.Disconnect();
            return false;
        }
        controller.SetClass(HeroClasses.Clamp(joiner.Chosen));
        PlayerId = joiner.PlayerId.Length is > 0 and <= LongestId ? joiner.PlayerId : null;
        return true;
    }

    /// <param name="Brought">The saved village for a run, or the picked boons for a match.</param>
    /// <param name="Chosen">Number of the <see cref="HeroClass"/>.</param>
    private readonly record struct Joining(string Brought, string PlayerId, int Chosen);
}
