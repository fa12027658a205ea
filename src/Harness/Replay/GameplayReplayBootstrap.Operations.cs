using System.Numerics;
using Battlefield.Network;
using Battlefield.Scenes;
using Engine.Canvas;
using Engine.Input;
using static Harness.Steps;

namespace Harness.Replay;

/// <content>Commands for both games.</content>
public sealed partial class GameplayReplayBootstrap
{
    private const int Narrowest = 320, Widest = 2560, ClickFrames = 2, AfterClick = 7;

    private ReplayPointerInput Mouse =>
        pointer.OrNull() ?? throw new InvalidOperationException("The real devices have the pointer in this process.");

    /// <summary>Returns the steps of a command.</summary>
    public IEnumerator<Wait> Execute(ReplayCommand command) => command.Op switch
    {
        "click" => Click(command),
        "press" => Press(command),
        "release" => Release(),
        "drag" => Drag(command),
        "scroll" => Scroll(command.Value),
        "hold" => Hold(command),
        "type" => Type(command),
        "resize" => Resize(command),
        "measure-recruit" => Measure(command, 1),
        "measure-recruit-batch" => Measure(command, command.Value),
        "measure-select-recruit" => MeasureAfterClick(command),
        "measure-range" => RangeProjectionProbe.Measure(command.Seconds, result => ranges = result),
        "wait" => Rest(Wait.RealSeconds(Math.Clamp(command.Seconds, 0, 120))),
        "setup-steps" => Do(() => Clock.FixedFrameSeconds = command.Value > 0 ? 1 / Math.Clamp(command.Value, 10, 120) : 0),
        "setup-time-scale" => Do(() => GameTime.Base = Math.Clamp(command.Value, 0, 10)),
        "setup-campaign-scene" => Open(command.Target),
        "setup-disconnect-client" => Disconnect(),
        "capture" => Do(static () => { }),
        "quit" => Do(static () => Platform.Current.Quit()),
        _ => ExecuteInBattle(command) ?? throw new ArgumentException($"Unknown replay operation: {command.Op}"),
    };

    private static IEnumerator<Wait> Disconnect()
    {
        if (RoguelikeNetworkManager.IsRemoteClient) RoguelikeNetworkManager.StopSession();
        else if (Find.First<MatchGuest>() is { IsOnline: true, Standing: JoinState.Playing } guest) guest.Stop();
        else throw new InvalidOperationException("Disconnect fixture requires a connected remote client.");
        yield return Wait.RealSeconds(1);
    }

    private static Vector2 PointOf(float x, float y) => new(x * Screen.Width, y * Screen.Height);

    /// <summary>Moves the mouse to a point, or onto a button. Throws if that button is disabled or covered.</summary>
    private void Aim(ReplayCommand command)
    {
        Mouse.Position = PointOf(command.X, command.Y);
        if (command.Target.Length == 0) return;
        var button = ReplaySurvey.Single<Button>(command.Target);
        if (!button.IsUsable) throw new InvalidOperationException($"Button is disabled: {command.Target}");
        if (!Reaches(button)) throw new InvalidOperationException($"Button is occluded: {command.Target}");
    }

    /// <summary>Moves the mouse to the middle of a thing. Returns false if another one lies over it.</summary>
    private bool Reaches(Component component)
    {
        var (low, high) = component.Get<Box>()!.OnScreen();
        Mouse.Position = (low + high) / 2;
        return ReplaySurvey.Under(Mouse.Position) is [var top, ..] && ReferenceEquals(PointerEvents.TargetOf(top), component);
    }

    private IEnumerator<Wait> Click(ReplayCommand command)
    {
        Aim(command);
        Mouse.Press(ClickFrames);
        yield return Wait.Frames(AfterClick);
    }

    private IEnumerator<Wait> Press(ReplayCommand command)
    {
        Aim(command);
        Mouse.Press(int.MaxValue);
        yield return Wait.RealSeconds(Math.Clamp(command.Seconds, .5f, 5));
    }

    private IEnumerator<Wait> Release()
    {
        Mouse.ReleaseFrame = Clock.Frame + 1;
        yield return Wait.Frames(3);
    }

    private IEnumerator<Wait> Drag(ReplayCommand command)
    {
        var (start, end) = (PointOf(command.X, command.Y), PointOf(command.EndX, command.EndY));
        var frames = Math.Max(10, (int)MathF.Round(command.Seconds * 60));
        Mouse.Position = start;
        Mouse.Press(frames);
        while (Clock.Frame <= Mouse.ReleaseFrame + 2)
        {
            Mouse.Position = Vector2.Lerp(start, end, Math.Clamp((Clock.Frame - Mouse.PressFrame) / (float)frames, 0, 1));
            yield return Wait.Frame;
        }
    }

    private IEnumerator<Wait> Scroll(float turns)
    {
        (Mouse.Scroll, Mouse.ScrollFrame) = (turns, Clock.Frame + 1);
        yield return Wait.Frames(2);
    }

    /// <summary>Holds all that the command names, until the next such command.</summary>
    private IEnumerator<Wait> Hold(ReplayCommand command)
    {
        var mouseOffset = hands.Take(command.Target);
        var seconds = Math.Clamp(command.Seconds, 0, 120);
        var (startedAt, mouseStart) = (Clock.RealNow, mouseOffset != default ? Mouse.Position : default);
        for (var progress = 0f; progress < 1;)
        {
            yield return Wait.Frame;
            progress = seconds > 0 ? MathF.Min((float)(Clock.RealNow - startedAt) / seconds, 1) : 1;
            if (mouseOffset != default) Mouse.Position = mouseStart + progress * mouseOffset;
        }
    }

    private IEnumerator<Wait> Type(ReplayCommand command)
    {
        var field = ReplaySurvey.Single<TextField>(command.Target);
        if (!Reaches(field)) throw new InvalidOperationException($"Input is occluded: {command.Target}");
        Mouse.Press(ClickFrames);
        yield return Wait.Frames(AfterClick);
        if (TextField.Active != field) throw new InvalidOperationException($"Input did not receive focus: {command.Target}");
        if (!string.IsNullOrEmpty(command.Text))
        {
            field.Text = "";
            Input.Type(command.Text);
        }
        yield return Wait.Frames(2);
    }

    private static IEnumerator<Wait> Resize(ReplayCommand command)
    {
        if (command.Width is < Narrowest or > Widest || command.Height is < Narrowest or > Widest)
            throw new ArgumentException($"Viewport must be between {Narrowest} and {Widest} pixels.");
        Screen.Resize(command.Width, command.Height);
        yield return Wait.RealSeconds(.5f);
    }

    private static IEnumerator<Wait> Open(string scene)
    {
        if (!BattleScenes.Campaign.Contains(scene) || !Game.HasScene(scene))
            throw new ArgumentException($"Expected a supported packaged diagnostic scene: {scene}");
        GameTime.Base = 1;
        var previousScene = Game.Scene;
        Game.Load(scene);
        while (ReferenceEquals(Game.Scene, previousScene)) yield return Wait.Frame;
        yield return Wait.Frame;
    }
}
