namespace Roguelike.Network;

/// <summary>Sends a guest's input to the host, and handles it there.</summary>
public sealed partial class HeroNetwork
{
    /// <summary>Seconds between two lines of the log about the input.</summary>
    private const float LogEvery = 5;

    /// <summary>Most degrees that one record of input can tilt the view.</summary>
    private const float WidestTilt = 360;

    /// <summary>Seconds without a word from a player's machine after which his hero stops.</summary>
    private const float SilenceSeconds = .5f;

    /// <summary>Seconds between two records of input, so that a host who stood still for a while doesn't find thousands of them.</summary>
    private const float SendEvery = 1 / 60f;

    private readonly RemoteCall<PlayerCommands> sendCommands;
    private readonly NetworkPlayerCommandSource unsent = new();
    private NetworkPlayerCommandSource? remoteSource;
    private RoguelikeGameController? game;
    private double nextSampleLog, nextReceiptLog, nextSend;
    private int receivedLights, receivedHeavies, receivedDodges, receivedLocks;

    /// <summary>
    /// Degrees by which a guest has turned his view, without whole turns. On his machine it counts what he has sent, on the host's what has
    /// arrived.
    /// </summary>
    private float turned;

    /// <summary>Reads the input of this machine's player.</summary>
    public IPlayerCommandSource? LocalSampler { get; set; } = new KeyboardCommandSource();

    public void CmdSendCommands(PlayerCommands commands) => sendCommands.Invoke(commands);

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
            // What he pressed in his last moments mustn't take effect when he rises.
            unsent.Clear();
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
        if (logs) Log.Info($"[Roguelike] client sampler {sampler.GetType().Name} move={pressed.Move.Format()} yaw={controller.CameraYaw:F0}");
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
            $"[Roguelike] host received move={pressed.Move.Format()} source={(remoteSource is null ? "NULL" : "wired")} "
            + $"yaw={controller.CameraYaw:F0} presses light={receivedLights} heavy={receivedHeavies} dodge={receivedDodges} lock={receivedLocks}");
    }
}
