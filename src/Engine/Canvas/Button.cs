using System.Numerics;
using Engine.Graphics;
using Engine.Input;
using Engine.Numerics;

namespace Engine.Canvas;

/// <summary>Something to press, with a pointer or through the focus. It shows its state by a tint or by other pictures.</summary>
[Requires(typeof(Box))]
public sealed class Button : Component, IPointerTarget
{
    private const float FadeSeconds = .05f, LiftSeconds = .08f, LiftedBy = 6;

    private static readonly List<Button> Everyone = [];

    private Colour shown = Colour.White;
    private Sprite? pressedSprite, disabledSprite;
    private Box? lifted;
    private bool down, interactable = true;
    private float lift;
    private Vector2 resting, raised;

    /// <summary>Told in the order in which they were added.</summary>
    public event Action? Clicked;

    /// <summary>It was tapped while it can't be used. For whoever says why.</summary>
    public event Action? Refused;

    public static IReadOnlyList<Button> All => Everyone;

    /// <summary>What is tinted or changes its picture.</summary>
    public Graphic? Target { get; set; }

    /// <summary>What rises under the mouse and sinks when it is pressed; the button itself unless another is named.</summary>
    public Box Lifted
    {
        get => lifted ??= Get<Box>()!;
        set => lifted = value;
    }

    /// <summary>The one under the mouse.</summary>
    internal static Button? Hovered { get; set; }

    public Colour PressedTint { get; set; } = new(.82f, .78f, .7f);

    /// <summary>Under the mouse.</summary>
    public Colour HoverTint { get; set; } = Colour.White;

    /// <summary>While it can't be used, beside any other picture that it shows then.</summary>
    public Colour DisabledTint { get; set; } = Colour.White;

    /// <summary>Shown while it is pressed, in place of the tint.</summary>
    public Sprite? PressedSprite
    {
        get => pressedSprite;
        set
        {
            pressedSprite = value;
            ShowState();
        }
    }

    /// <summary>Shown while it can't be used.</summary>
    public Sprite? DisabledSprite
    {
        get => disabledSprite;
        set
        {
            disabledSprite = value;
            ShowState();
        }
    }

    /// <summary>Whether keys and pads find it.</summary>
    public bool TakesFocus { get; set; } = true;

    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value) return;
            interactable = value;
            if (!value) down = false;
            // What lay over the darkened plate goes at once, so the dark must as well.
            else if (Target != null) Target.Shade = shown = Colour.White;
            ShowState();
        }
    }

    /// <summary>It can be used, and no group above it forbids that.</summary>
    public bool IsUsable => interactable && IsActiveAndEnabled && FadeGroup.Allows(this);

    /// <summary>Whether a pointer holds it down.</summary>
    public bool IsHeld => down;

    /// <summary>Takes back a press: it rises, and letting go of it no longer clicks. For what already happened while it was held.</summary>
    public void TakeBack() => Hold(false);

    public void Click()
    {
        if (IsUsable) Clicked?.Invoke();
    }

    void IPointerTarget.Press(in Pointer pointer) => Hold(IsUsable);

    void IPointerTarget.Drag(in Pointer pointer) { }

    void IPointerTarget.Release(in Pointer pointer, bool inside)
    {
        var wasDown = down;
        Hold(false);
        if (!inside) return;
        if (wasDown) Click();
        else if (!interactable) Refused?.Invoke();
    }

    protected override void OnEnable() => Everyone.Add(this);

    protected override void OnDisable()
    {
        Everyone.Remove(this);
        Hold(false);
        if (lift != 0) Lift(0);
    }

    protected override void OnUpdate()
    {
        var high = down ? -1 : Hovered == this && IsUsable ? 1 : 0;
        if (lift != high) Lift(Smooth.Toward(lift, high, Clock.RealDelta / LiftSeconds));
        var goal = !interactable ? DisabledTint : down ? pressedSprite is null ? PressedTint : Colour.White : high > 0 ? HoverTint : Colour.White;
        if (shown == goal || Target == null) return;
        Vector4 way = (Vector4)goal - shown;
        var step = Clock.RealDelta / FadeSeconds;
        shown = step >= 1 || way.LengthSquared() < 1e-5f ? goal : (Vector4)shown + way * step;
        Target.Shade = shown;
    }

    private void Lift(float share)
    {
        lift = share;
        // It grows from the size that it was given, which may be another one since the last time.
        if (Lifted.Scale != raised) resting = Lifted.Scale;
        var size = Lifted.Size;
        Lifted.Scale = raised = resting * (1 + share * LiftedBy / MathF.Max(MathF.Max(size.X, size.Y), 1));
    }

    private void Hold(bool held)
    {
        if (down == held) return;
        down = held;
        ShowState();
    }

    private void ShowState()
    {
        if (Target is Image image && image != null) image.StandIn = !interactable ? disabledSprite : down ? pressedSprite : null;
    }
}
