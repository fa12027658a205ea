using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>Lets a player whose hero has fallen watch the others of his party, among whom he can choose.</summary>
internal sealed class CoopSpectator : Component
{
    /// <summary>Seconds after the fall in which keys and buttons still belong to the fight.</summary>
    private const float FightSeconds = 1;

    /// <summary>Width at both ends of the plate that keys and buttons take.</summary>
    private const float KeyRoom = 56;

    private readonly List<PlayerController> candidates = [];
    private UlmarUiSkin skin = null!;
    private RoguelikeGameController game = null!;
    private Image plate = null!;
    private Label label = null!;
    private Button[] arrows = [];
    private PlayerController? watched;
    private int pendingStep;
    private double fellAt;

    /// <summary>Whether the player has only just fallen, so that his presses are still meant for the fight.</summary>
    private bool IsFighting => Clock.RealNow - fellAt < FightSeconds;

    /// <param name="news">The part of the screen that names the watched hero.</param>
    public static CoopSpectator Create(UlmarUiSkin skin, Box hud, Box news, RoguelikeGameController game, InputHints device, bool touch)
    {
        var root = hud.Group("Spectator");
        var view = root.Add<CoopSpectator>();
        (view.skin, view.game) = (skin, game);
        view.plate = news.Plate("Watching", PlateKind.Panel, new(.5f, 1), new(.5f, 1), new(0, -252), new(380, 48), 1.6f);
        view.label = view.plate.Box.Label("Label", "", TextRole.Emphasis, 28);
        view.label.BestFit(18);
        var side = new Vector2(touch ? 4 : KeyRoom, 4);
        view.label.Box.Fill(side, side);
        if (touch) view.arrows = [view.Arrow(root, -1), view.Arrow(root, 1)];
        else
        {
            device.AddKeyOrButton(view.plate.Box, ("Q", 12), ("LB", 12), Anchor.Left, 0, 32);
            device.AddKeyOrButton(view.plate.Box, ("E", -44), ("RB", -56), Anchor.Right, 0, 32);
        }
        view.Show(false);
        return view;
    }

    /// <summary>Watches the next hero of the party, or the previous one.</summary>
    public void Step(int direction) => pendingStep += direction;

    protected override void OnUpdate()
    {
        var ownHero = game.Hero;
        if (!RoguelikeNetworkManager.IsNetworkActive || game.State is not (RunState.Playing or RunState.Paused)
            || ownHero != null && ownHero.Health != null && !ownHero.Health.IsDead)
        {
            (watched, pendingStep, fellAt) = (null, 0, Clock.RealNow);
            Show(false);
            return;
        }
        ListCandidates(ownHero);
        if (candidates.Count == 0)
        {
            Show(false);
            return;
        }
        // While the map is open, the same buttons turn its pages.
        if (game.State == RunState.Playing && !BoonsView.IsOpen && !IsFighting) ReadInput();
        var index = watched != null ? candidates.IndexOf(watched) : -1;
        if (index < 0) index = ownHero != null ? 0 : Nearest();
        index = ((index + pendingStep) % candidates.Count + candidates.Count) % candidates.Count;
        pendingStep = 0;
        Watch(candidates[index], ownHero);
    }

    private void ListCandidates(PlayerController? ownHero)
    {
        candidates.Clear();
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (hero != ownHero && hero.Health != null && !hero.Health.IsDead) candidates.Add(hero);
        candidates.Sort(static (a, b) => CoopStatsView.ColourOf(a).CompareTo(CoopStatsView.ColourOf(b)));
        if (ownHero != null) candidates.Insert(0, ownHero);
    }

    private void ReadInput()
    {
        var mouse = !TouchControls.Enabled;
        if (Input.Down(Key.Q) || Input.Down(GamepadMap.LB) || mouse && Input.Down(Key.MouseRight)) pendingStep--;
        if (Input.Down(Key.E) || Input.Down(GamepadMap.RB) || mouse && Input.Down(Key.MouseLeft)) pendingStep++;
    }

    /// <summary>Returns the index of the hero who is nearest to the camera.</summary>
    private int Nearest()
    {
        var camera = Camera.Main;
        var from = camera != null ? camera.Transform.Position : default;
        var best = 0;
        for (var i = 1; i < candidates.Count; i++)
            if (Distance(i) < Distance(best)) best = i;
        return best;

        float Distance(int i) => Vector3.DistanceSquared(candidates[i].Transform.Position, from);
    }

    private void Watch(PlayerController hero, PlayerController? ownHero)
    {
        watched = hero;
        var colour = CoopStatsView.ColourOf(hero);
        var camera = Find.First<ThirdPersonCamera>();
        if (camera != null && camera.Target != hero)
        {
            // A guest's machine doesn't know where others look, so the view begins behind them.
            if (RoguelikeNetworkManager.IsRemoteClient && hero != ownHero) hero.SetCameraFacing(Ground.Yaw(hero.Transform.Forward));
            camera.SetTarget(hero);
            Log.Info($"[Roguelike] spectating P{colour + 1} {hero.Name}{(hero == ownHero ? " (own fallen hero)" : "")}");
        }
        LocalizedText.Set(label, $"Watching P{colour + 1}");
        label.Colour = CoopStatsView.PlayerColours[colour];
        Show(true);
    }

    private Button Arrow(Box parent, int direction)
    {
        var edge = new Vector2(direction < 0 ? 0 : 1, .5f);
        var arrow = parent.Image(direction < 0 ? "WatchPrev" : "WatchNext", skin.SlotSocket);
        arrow.Box.Place(edge, edge, new(direction * -40, 0), new(128));
        arrow.TakesPointers = true;
        var button = arrow.Add<Button>();
        button.TakesFocus = false;
        button.Clicked += () => Step(direction);
        var glyph = arrow.Box.Label("Glyph", "", TextRole.Heading, 64);
        LocalizedText.SetLiteral(glyph, direction < 0 ? "<" : ">");
        glyph.Box.Fill();
        return button;
    }

    private void Show(bool shown)
    {
        plate.Owner.SetActive(shown);
        foreach (var arrow in arrows)
        {
            arrow.Owner.SetActive(shown);
            arrow.Interactable = !IsFighting;
        }
    }
}
