using System.Globalization;
using Application;
using Battlefield.Lobby;
using Battlefield.Match;
using Engine.Canvas;
using Harness.Replay;
using Harness.Roguelike;

namespace Harness.Lobby.Walk;

/// <summary>
/// Walks through the panel of challenges as a player would, by its buttons alone, in any build. After each step it checks and
/// photographs the panel. The program ends with 0 when all went well, or logs the fault and ends with 2.
/// </summary>
/// <remarks>
/// "-pvpBotSmokeTest" or "-pvpBotPointerTest" walks alone from the arena, against a bot, and to the map. "--varrow-pvp-bot-smoke" is a
/// short walk for players' builds, which saves its verdict and pictures where "--varrow-pvp-bot-smoke-result=FILE" says. "-meet host"
/// and "-meet guest" are two players who find each other, from the title screen until both have sent warriors; they need the same
/// folder for their pictures.
/// </remarks>
public sealed partial class LobbyWalk : Component
{
    private const string Prefix = "[PvPBotSmoke]";
    private const float StepTimeout = 12;
    private const int Failed = 2;

    private Routine walk = null!;
    private WalkHand hand = null!;
    private string folder = "";
    private string? fatal;

    private static LobbyState? Shown => Game.Scene.First<LobbyPanel>().OrNull()?.Shown;

    private static ArenaMatch Match => Game.Scene.First<ArenaMatch>()!;

    public static void TryLaunch()
    {
        if (Has("-pvpBotSmokeTest") || Has("-pvpBotPointerTest") || Has(InPlayersBuild) || Has("-meet"))
            Game.Lasting.Add("PvPBotPlaytestSmokeDriver").Add<LobbyWalk>();
    }

    protected override void OnEnable() => Log.Written += Listen;

    protected override void OnDisable() => Log.Written -= Listen;

    protected override void OnStart()
    {
        if (After("-size")?.Split('x') is [var width, var height]) Screen.Resize(int.Parse(width, null), int.Parse(height, null));
        folder = Directory.CreateDirectory(
            Has(InPlayersBuild) ? Path.GetDirectoryName(VerdictFile)!
            : After("-pvpBotSmokeArtifacts") ?? Path.Combine(Platform.Current.DataFolder, "PvPBotSmoke")).FullName;
        var safe = Screen.SafeArea;
        Tell($"BEGIN {Screen.Width}x{Screen.Height} safe=(x:{safe.X:0.00}, y:{safe.Y:0.00}, width:{safe.Z:0.00}, height:{safe.W:0.00})");
        hand = new(Add<ReplayPointerInput>(), After("-hand"));
        walk = Run(Walk());
    }

    protected override void OnUpdate()
    {
        if (walk is null)
        {
            // It couldn't begin, for example without a folder for its pictures. The log has the reason.
            Enabled = false;
            Platform.Current.Quit(Failed);
            return;
        }
        if (!walk.IsDone) return;
        Enabled = false;
        var fault = walk.Failure?.Message ?? fatal;
        if (fault is null) Tell("PASS");
        else Log.Error($"{Prefix} FAIL: {fault}", this);
        if (Has(InPlayersBuild)) SaveVerdict(fault);
        Platform.Current.Quit(fault is null ? 0 : Failed);
    }

    private IEnumerator<Wait> Walk()
    {
        if (!Platform.Current.HasGraphics) throw new InvalidOperationException("The lobby can only be tested with graphics: leave out -nographics.");
        yield return Wait.For(After("-meet") is { } role ? Meet(role) : Has(InPlayersBuild) ? PlayBot() : Practise());
    }

    private static bool Has(string option) => Platform.Current.Arguments.Contains(option, StringComparer.OrdinalIgnoreCase);

    private static string? After(string option) =>
        Platform.Current.Arguments.SkipWhile(word => !word.Equals(option, StringComparison.OrdinalIgnoreCase)).Skip(1).FirstOrDefault();

    private string PictureOf(string checkpoint) => Path.Combine(folder, $"{checkpoint}.png");

    private static void Tell(string text) => Log.Info($"{Prefix} {text}");

    private static Button? ButtonNamed(string name) => Button.All.FirstOrDefault(button => button.Name == name && button.IsActiveAndEnabled);

    /// <summary>Ends the walk at the first error that the game logs.</summary>
    private void Listen(LogLine line)
    {
        if (line.Kind is LogKind.Error or LogKind.Exception) fatal ??= line.Message;
    }

    private IEnumerator<Wait> Until(Func<bool> done, string expected, float seconds = StepTimeout) => Polling.Until(
        () => fatal is not null ? throw new InvalidOperationException($"fatal runtime log while waiting for {expected}: {fatal}") : done(),
        seconds, () => $"timed out waiting for {expected}");

    /// <summary>Presses a button as soon as a player could, and waits for its effect.</summary>
    /// <param name="step">Name of this step in the log, if the button's own isn't enough.</param>
    private IEnumerator<Wait> Press(string name, string expected, Func<bool> done, float seconds = StepTimeout, string? step = null)
    {
        step ??= HarnessCamera.Slug(name);
        yield return Wait.For(Until(
            () => ButtonNamed(name).OrNull()?.IsUsable == true && !NewPage.IsUnseen, $"{name} to become interactable"));
        // A button that moves in can be pressed once it stands still.
        yield return Wait.RealSeconds(.4f);
        var button = ButtonNamed(name)!;
        if (PanelFlaws.Covering(button) is { } other)
            throw new InvalidOperationException($"button '{name}' is not the top raycast target; hit {other}");
        var (low, high) = button.Get<Box>()!.OnScreen();
        var middle = (low + high) / 2;
        Tell(string.Create(
            CultureInfo.InvariantCulture,
            $"POINTER_TARGET stage={step} name={name} x={middle.X:0.0} y={middle.Y:0.0} width={Screen.Width} height={Screen.Height}"));
        yield return Wait.For(hand.Press(button));
        yield return Wait.For(Until(done, expected, seconds));
        Tell($"POINTER_ACK stage={step}");
    }

    /// <summary>Checks the panel for flaws, and photographs the whole screen.</summary>
    private IEnumerator<Wait> Look(string checkpoint)
    {
        // The panel takes a moment to move in.
        yield return Wait.RealSeconds(.6f);
        yield return Wait.EndOfFrame;
        var path = PictureOf(checkpoint);
        ReplayFrameCapture.Capture(path);
        Tell($"SCREENSHOT {path}");
        var page = Find.All<CanvasRoot>().FirstOrDefault(static root => root.Name == "PvPChallengesPanel").OrNull();
        if (page is not null && PanelFlaws.Find(page.Box) is { Count: > 0 } flaws)
            throw new InvalidOperationException($"{checkpoint}: {string.Join("; ", flaws)}");
    }
}
