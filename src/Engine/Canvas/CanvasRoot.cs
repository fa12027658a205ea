using System.Numerics;
using Engine.Graphics;
using Engine.Input;

namespace Engine.Canvas;

/// <summary>
/// The root of an interface that lies over the picture. Its units are those of a reference page; the screen decides how many pixels a
/// unit has. The interface is prepared anew only when something has changed.
/// </summary>
[Requires(typeof(Box))]
public sealed class CanvasRoot : Component
{
    private static readonly List<CanvasRoot> All = [];
    private static readonly PropertyId PageScale = "_PageScale";
    private static (Vector2 Size, string OnPad) drawnFor;

    private Vector2 referenceSize = new(1920, 1080);
    private bool matchesHeight;
    private int order;

    static CanvasRoot()
    {
        Stages.Input += static () =>
        {
            NewPage.Advance();
            PointerEvents.Advance();
            if (!TextField.Advance()) Focus.Advance();
        };
        Stages.Layout += LayOut;
        Game.SceneLoaded += static _ => NewPage.EnterScene();
    }

    /// <summary>Raised in every frame as the last moment to move something before the interface is drawn.</summary>
    public static event Action? BeforeDraw;

    /// <summary>Roots with a higher order lie above the others.</summary>
    public int Order
    {
        get => order;
        set
        {
            order = value;
            if (All.Remove(this)) Enter();
        }
    }

    public Vector2 ReferenceSize
    {
        get => referenceSize;
        set
        {
            if (referenceSize == value) return;
            (referenceSize, Changed) = (value, true);
        }
    }

    /// <summary>
    /// True always shows the reference's full height, however narrow the page gets down to <see cref="MinWidth"/>; false always shows
    /// all of the reference.
    /// </summary>
    public bool MatchesHeight
    {
        get => matchesHeight;
        set => (matchesHeight, Changed) = (value, true);
    }

    /// <summary>Units of the page's width that even the narrowest screen shows.</summary>
    public float MinWidth { get; set; } = 1;

    /// <summary>Pixels per unit.</summary>
    public float Scale => MatchesHeight
        ? MathF.Min(Screen.Height / ReferenceSize.Y, Screen.Width / MinWidth)
        : MathF.Min(Screen.Width / ReferenceSize.X, Screen.Height / ReferenceSize.Y);

    public Box Box { get; private set; } = null!;

    internal static bool Changed { get; set; }

    internal static IReadOnlyList<CanvasRoot> Roots => All;

    internal Vector2 Size => Screen.Size / Scale;

    internal Matrix3x2 ToScreen => new(Scale, 0, 0, Scale, Screen.Width / 2f, Screen.Height / 2f);

    protected override void OnCreate()
    {
        Box = Get<Box>()!;
        Box.Root = this;
    }

    protected override void OnEnable() => Enter();

    protected override void OnDisable()
    {
        All.Remove(this);
        Changed = true;
    }

    private void Enter()
    {
        var place = All.FindIndex(other => other.order > order);
        All.Insert(place < 0 ? All.Count : place, this);
        Changed = true;
    }

    private static void LayOut()
    {
        BeforeDraw?.Invoke();
        var now = (Screen.Size, KeyCaps.OnPad);
        if (!Changed && drawnFor == now) return;
        (Changed, drawnFor) = (false, now);
        var batch = CanvasBatch.Overlay;
        batch.Clear();
        foreach (var root in All)
        {
            ShaderGlobals.Set(PageScale, root.Scale);
            Draw(root.Box, root.Size, new(batch, root.ToScreen, 1, CanvasClip.None));
        }
    }

    /// <summary>
    /// Draws a box and all below it. Sizes are handed down, since asking each box for its own would walk up the whole tree again.
    /// </summary>
    private static void Draw(Box box, Vector2 size, Pen pen)
    {
        if (box.Fade is { } fade) pen = pen with { Alpha = pen.Alpha * fade.Alpha };
        if (pen.Alpha <= 0) return;
        var low = -box.Pivot * size;
        if (box.Clip is { } clip) pen = pen with { Clip = pen.Clip.Within(clip.Area) };
        if (box.Graphic is { Enabled: true } graphic) graphic.DrawOn(pen, low, size);
        foreach (var child in box.Transform.Children)
        {
            if (!child.Owner.ActiveSelf || child.Owner.Get<Box>() is not { } inner) continue;
            Draw(inner, inner.SizeIn(size), pen with { Place = inner.MatrixIn(low, size) * pen.Place });
        }
    }
}
