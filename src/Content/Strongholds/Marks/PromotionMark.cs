using System.Numerics;
using Content.InterfaceArt.Lettering;
using Content.Shaders;
using Engine;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Numerics;
using Engine.Text;

namespace Content.Strongholds.Marks;

/// <summary>Number of a tower's new level under two golden chevrons, which rises over the roof and fades.</summary>
[OnlyOne]
[Order(100)]
public sealed class PromotionMark : Component
{
    /// <summary>Seconds that the mark is shown.</summary>
    private const float Seconds = 1.6f;

    /// <summary>Share of that time after which it begins to fade.</summary>
    private const float FadesFrom = .65f;

    /// <summary>Pixels along the screen's edges in which it isn't shown.</summary>
    private const float Margin = 32;

    private static Material? ink;

    private static readonly Colour Gold = new(1, .84f, .36f), Edge = new(.13f, .08f, .03f);
    private static readonly Lazy<Font> Letters = new(static () =>
        new(Path.Combine(AppContext.BaseDirectory, "Fonts", "OpenSans-SemiBold.ttf"), Alphabet.SemiBold with { Letters = "0123456789" }));

    private readonly List<MeshRenderer> model = [];
    private CanvasRoot root = null!;
    private FadeGroup group = null!;
    private Box marker = null!;
    private Label number = null!, shadow = null!;
    private double startedAt = double.NegativeInfinity;

    /// <summary>The level that was shown last.</summary>
    public int Level { get; private set; }

    public bool IsVisible => group.Alpha > 0;

    /// <summary>Makes the letters that all marks share. It takes a while, and may be called from any thread.</summary>
    public static void Prepare() => _ = Letters.Value;

    /// <summary>Shows the number over the model of the new level.</summary>
    public void Show(int level, SceneObject shown)
    {
        model.Clear();
        shown.GetAllInChildren(model);
        // Torches and windows appear once the walls have risen. With them the model's middle, and so the mark, would jump aside.
        model.RemoveAll(static part => !part.Enabled);
        Level = level;
        number.Text = shadow.Text = level.ToString();
        startedAt = Clock.RealNow;
    }

    /// <summary>Ends the mark at once.</summary>
    public void Hide() => startedAt = double.NegativeInfinity;

    protected override void OnCreate()
    {
        SceneObject overlay = new("TowerPromotion");
        root = overlay.Add<CanvasRoot>();
        root.Order = -10;
        group = overlay.Add<FadeGroup>();
        (group.Interactable, group.BlocksPointers) = (false, false);
        marker = new SceneObject("LevelMarker", overlay.Transform).Add<Box>().Place(default, new(.5f), default, new(64));
        shadow = AddNumber("NumberEdge", Edge, new(1.5f, -8.5f));
        number = AddNumber("LevelNumber", Gold, new(0, -7));
        for (var row = 0; row < 2; row++)
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            {
                AddStroke("ChevronEdge", row, side, new(15, 5), Edge);
                AddStroke("Chevron", row, side, new(12, 2.5f), Gold);
            }
        group.Alpha = 0;
    }

    protected override void OnLateUpdate()
    {
        var progress = (float)(Clock.RealNow - startedAt) / Seconds;
        var camera = Camera.Main;
        if (progress >= 1 || camera == null || camera.WorldToScreen(Roof()) is not { Z: > 0 } top)
        {
            group.Alpha = 0;
            return;
        }
        // Above 1080 pixels the mark grows with the screen, like all marks over the battlefield.
        var scale = MathF.Max(MathF.Min(Screen.Width, Screen.Height) / 1080f, 1);
        root.ReferenceSize = Screen.Size / scale;
        Vector2 at = new(top.X, top.Y + (28 + 8 * Smooth.Ease(progress)) * scale);
        marker.MoveTo(at);
        // A tower whose foot is out of sight shows no mark either.
        var foot = camera.WorldToScreen(Transform.Position);
        group.Alpha = IsInside(at, Margin) && IsInside(new(foot.X, foot.Y), 0) ? 1 - Smooth.Step(FadesFrom, 1, progress) : 0;
    }

    private static bool IsInside(Vector2 pixel, float margin) =>
        pixel.X >= margin && pixel.Y >= margin && pixel.X <= Screen.Width - margin && pixel.Y <= Screen.Height - margin;

    /// <summary>Returns the top of the model, over its middle.</summary>
    private Vector3 Roof()
    {
        Bounds whole = default;
        foreach (var part in model)
            if (part != null && part.IsActiveAndEnabled) whole = whole.With(part.Bounds);
        return whole.IsEmpty ? Transform.Position : whole.Centre with { Y = whole.High.Y };
    }

    private Label AddNumber(string name, Colour colour, Vector2 at)
    {
        var label = new SceneObject(name, marker.Transform).Add<Label>();
        label.Box.Place(new(.5f), new(.5f), at, new(48, 34));
        (label.Colour, label.Style) = (colour,
            new(Letters.Value, 26) { Alignment = TextAlignment.Centre, Bold = true, Wraps = false });
        label.Material = ink ??= new(ContentShaders.Find("UI/Letters"), "PromotionNumber");
        return label;
    }

    /// <summary>Adds one of the two strokes of a chevron.</summary>
    /// <param name="side">-1 for the left stroke, 1 for the right one.</param>
    private void AddStroke(string name, int row, float side, Vector2 size, Colour colour)
    {
        var stroke = new SceneObject(name, marker.Transform).Add<Image>();
        stroke.Box.Place(new(.5f), new(.5f), new(side * 4, row * 9 + 13), size).Rotation = side * -35;
        stroke.Colour = colour;
    }
}
