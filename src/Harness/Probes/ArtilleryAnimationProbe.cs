using System.Globalization;
using System.Numerics;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Engine.Canvas;
using Engine.Input;
using Engine.Text;
using Harness.Battlefield;

namespace Harness.Probes;

/// <summary>
/// Films how the siege engines on towers shoot: 1 and 2 select one, Space gives it a target, P pauses, Escape ends the program. With
/// <c>--artillery-observe</c> it does so by itself, and ends with 0 when each has shot twice. <c>--artillery-capture=FOLDER</c> says
/// where to save pictures and notes.
/// </summary>
internal sealed class ArtilleryAnimationProbe : Component
{
    private const string Observing = "--artillery-observe", Chosen = "--artillery-capture=";
    private const int FirstLevel = 3, MostFrames = 100, WantedShots = 2;
    /// <summary>Real seconds between two pictures, and seconds for which each engine is watched.</summary>
    private const float CaptureInterval = .1f, ObservedSeconds = 5.8f, Frame = 1 / 30f;

    /// <summary>Metres from an engine to the camera, and from its tower to the target.</summary>
    private static readonly Vector3 CameraOffset = new(16, 12, 20), TargetOffset = new(22, 0, 0);

    /// <summary>Metres from the middle of the picture to its top, for each engine.</summary>
    private static readonly float[] ViewHalfHeights = [6, 7];

    private readonly string directory = ProbeOutput.Folder(Chosen, Path.Combine("Logs", "ArtilleryAnimation", "player"));
    private DeckWeapon[] weapons = [];
    private Fighter? target;
    private Label? counter;
    private double nextCapture;
    private int selected, frame, shots;
    private bool recording;

    private int Level => selected + FirstLevel;

    /// <summary>Towers whose engines are filmed, the last one of each.</summary>
    public Tower[] Towers { get; set; } = [];

    /// <summary>Whether to shoot as soon as the scene stands.</summary>
    public bool BeginsAtOnce { get; set; }

    protected override void OnStart() => Run(Open());

    protected override void OnUpdate()
    {
        if (weapons.Length == 0) return;
        if (Input.Down(Key.Digit1)) Select(0);
        if (Input.Down(Key.Digit2)) Select(1);
        if (Input.Down(Key.Space))
        {
            StartObserving();
            Note("input.txt", $"Space: level {Level} at {Clock.Now:F3}");
        }
        if (Input.Down(Key.P)) Clock.Scale = Clock.Scale == 0 ? 1 : 0;
        if (Input.Down(Key.Escape)) Platform.Current.Quit();
        if (counter != null) counter.Text = $"Level {Level}    Released: {shots}";
    }

    private IEnumerator<Wait> Open()
    {
        // A tower gets its engines only when it has risen.
        yield return Wait.Frame;
        while (!Towers.All(static tower => tower.Owner.GetInChildren<DeckWeapon>() is not null)) yield return Wait.Frame;
        weapons = [.. Towers.Select(static tower => tower.Owner.GetAllInChildren<DeckWeapon>()[^1])];
        foreach (var weapon in weapons)
            SimulationSpawnComponent.Ensure(weapon.Owner).Spawned += (_, made) => Release(weapon, made);
        foreach (var other in Find.All<DeckWeapon>()) other.Enabled = false;
        if (Platform.Current.HasGraphics) AddCaptions();
        Select(0);
        Run(Film());
        if (Platform.Current.Arguments.Any(static word => word is Observing or "-judge")) Run(Observe());
        else if (BeginsAtOnce) StartObserving();
    }

    private void AddCaptions()
    {
        var page = UiFactory.Page("Artillery", MathF.Min(Screen.Width / 1280f, Screen.Height / 720f), 1);
        Line("Keys", 15, 40).Text = "ARTILLERY MOTION CHECK     1 Ballista     2 Trebuchet     SPACE Attack     P Pause     ESC Exit";
        counter = Line("Count", 42, 30);

        Label Line(string name, float top, float height)
        {
            var line = page.Label(name, "", TextRole.Body, 18, StoneBronzeUiTheme.Chalk, TextAlignment.Left);
            line.Box.At(20, top, 1000, height);
            return line;
        }
    }

    private void Select(int index)
    {
        (selected, recording, frame, shots) = (index, false, 0, 0);
        if (target != null) target.Owner.Destroy();
        target = null;
        for (var i = 0; i < weapons.Length; i++) weapons[i].Enabled = i == index;
        if (Camera.Main.OrNull() is not { } view) return;
        (view.Orthographic, view.HalfHeight) = (true, ViewHalfHeights[index]);
        view.Transform.Place(weapons[index].Transform.Position + CameraOffset, Rotations.Look(-CameraOffset));
    }

    private void StartObserving()
    {
        if (target == null) target = TrainingDummy.Spawn("Target", Towers[selected].Transform.Position + TargetOffset, CombatTeam.Enemy);
        (recording, nextCapture) = (true, 0);
    }

    private void Release(DeckWeapon weapon, SceneObject missile)
    {
        shots++;
        var animation = weapon.Get<ArtilleryWeaponAnimation>()!;
        var (origin, releasePoint) = (missile.Transform.Position.Format(4), animation.ReleasePoint.Position.Format(4));
        Note("releases.txt", $"level={Level} shot={shots} elapsed={animation.Elapsed:F4} origin={origin} release={releasePoint}");
        this.Photograph(PathOf($"release-{shots}"));
    }

    private IEnumerator<Wait> Film()
    {
        while (true)
        {
            yield return Wait.EndOfFrame;
            if (!recording || frame >= MostFrames || Clock.RealNow < nextCapture) continue;
            nextCapture = Clock.RealNow + CaptureInterval;
            this.Photograph(PathOf($"{frame++:000}"));
        }
    }

    private IEnumerator<Wait> Observe()
    {
        Clock.FixedFrameSeconds = Frame;
        for (var i = 0; i < weapons.Length; i++)
        {
            Select(i);
            yield return Wait.Frame;
            this.Photograph(PathOf("loaded"));
            StartObserving();
            yield return Wait.Seconds(ObservedSeconds);
            if (shots >= WantedShots) continue;
            Log.Error($"Artillery observation failed: level {Level} released {shots} shots.");
            Platform.Current.Quit(1);
            yield break;
        }
        Note("observation-complete.txt", $"Both weapons completed two real AI attack cycles. Desktop input was not exercised.");
        Platform.Current.Quit();
    }

    private string PathOf(string picture) => Path.Combine(directory, $"level-{Level}-{picture}.png");

    private void Note(string file, FormattableString line) =>
        ProbeOutput.AddLine(Path.Combine(directory, file), line.ToString(CultureInfo.InvariantCulture));
}
