using System.Numerics;
using Engine.Graphics;
using Engine.Input;
using Engine.Numerics;

namespace Engine.Canvas;

/// <summary>A button, pressed with a pointer or through the focus. It shows its state by a tint or by other sprites.</summary>
[Requires(typeof(Box))]
public sealed class Button : Component, IPointerTarget
{
    /// <summary>Seconds in which the tint changes.</summary>
    private const float FadeSeconds = .05f;

    /// <summary>Seconds in which the button rises or sinks.</summary>
    private const float LiftSeconds = .08f;

    /// <summary>Units by which the button's longer side grows as it rises.</summary>
    private const float LiftUnits = 6;

    private static readonly List<Button> Everyone = [];

    private readonly int firstFrame = Clock.Frame;
    private Colour shownTint = Colour.White;
    private Sprite? pressedSprite, disabledSprite;
    private Box? liftedBox;
    private bool isDown, awaitsRest, interactable = true;
    private float liftShare;
    private Vector2 restingScale, liftedScale;

    /// <summary>Real time at which the button last got another meaning.</summary>
    private double changedAt = double.NegativeInfinity;

    /// <summary>Raised when the button is clicked. Listeners are called in the order in which they were added.</summary>
    public event Action? Clicked;

    /// <summary>Raised when the button is tapped while it can't be used, so that the game can say why.</summary>
    public event Action? DisabledTapped;

    public static IReadOnlyList<Button> All => Everyone;

    /// <summary>The graphic that is tinted or changes its sprite.</summary>
    public Graphic? Target { get; set; }

    /// <summary>The box that rises under the mouse and sinks when it is pressed; by default the button's own.</summary>
    public Box Lifted
    {
        get => liftedBox ??= Get<Box>()!;
        set => liftedBox = value;
    }

    /// <summary>The button under the mouse.</summary>
    internal static Button? Hovered { get; set; }

    public Colour PressedTint { get; set; } = new(.82f, .78f, .7f);

    /// <summary>Tint while the mouse is over the button.</summary>
    public Colour HoverTint { get; set; } = Colour.White;

    /// <summary>Tint while the button can't be used, on top of <see cref="DisabledSprite"/>.</summary>
    public Colour DisabledTint { get; set; } = Colour.White;

    /// <summary>Sprite while the button is pressed, in place of the tint.</summary>
    public Sprite? PressedSprite
    {
        get => pressedSprite;
        set
        {
            pressedSprite = value;
            ShowState();
        }
    }

    /// <summary>Sprite while the button can't be used.</summary>
    public Sprite? DisabledSprite
    {
        get => disabledSprite;
        set
        {
            disabledSprite = value;
            ShowState();
        }
    }

    /// <summary>Whether keys and pads can select the button.</summary>
    public bool TakesFocus { get; set; } = true;

    /// <summary>Whether a click counts only once the mouse was moved, because what the button does can't be undone.</summary>
    public bool NeedsAim { get; set; }

    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value) return;
            interactable = value;
            if (!value) isDown = false;
            // Anything that covered the disabled button disappears at once, so its dark tint must as well. Nor may a new button that can't be
            // used look in its first picture as if it could.
            if (Target != null && (value || Clock.Frame == firstFrame)) Target.Tint = shownTint = value ? Colour.White : DisabledTint;
            ShowState();
        }
    }

    /// <summary>Whether the button can be used and no group above it forbids that.</summary>
    public bool IsUsable => interactable && IsActiveAndEnabled && FadeGroup.Allows(this);

    /// <summary>Whether keys and pads can select the button now. One that can't be used is selected as well if it says why.</summary>
    public bool IsReachable =>
        TakesFocus && IsActiveAndEnabled && (interactable || DisabledTapped is not null) && FadeGroup.Allows(this);

    /// <summary>Whether a pointer holds the button down.</summary>
    public bool IsHeld => isDown;

    /// <summary>
    /// Cancels a press: the button rises, and releasing it no longer clicks. For an action that already happened while it was held.
    /// </summary>
    public void CancelPress() => Hold(false);

    /// <summary>
    /// Called when the button does something else from now on, such as undoing what it has just done. The second of two quick presses then
    /// doesn't count, while all other buttons go on as before.
    /// </summary>
    /// <param name="asChosen">Whether the player himself has chosen what it does now, so that his next press counts at once.</param>
    /// <param name="awaitsRest">Whether no press of a quick series counts, since what the button does now can't be undone.</param>
    public void ChangeMeaning(bool asChosen = false, bool awaitsRest = false) =>
        (changedAt, this.awaitsRest) = (asChosen ? double.NegativeInfinity : Clock.RealNow, awaitsRest);

    public void Click()
    {
        if (IsUsable) Clicked?.Invoke();
    }

    /// <summary>Clicks the button from a key or pad, or has the game say why it can't be used.</summary>
    internal void Submit()
    {
        if (IgnoresPress()) return;
        if (interactable) Click();
        else if (IsReachable) DisabledTapped?.Invoke();
    }

    void IPointerTarget.Press(in Pointer pointer) => Hold(IsUsable && !IgnoresPress() && !AwaitsAim(pointer));

    void IPointerTarget.Drag(in Pointer pointer) { }

    void IPointerTarget.Release(in Pointer pointer, bool inside)
    {
        var wasDown = isDown;
        Hold(false);
        if (!inside) return;
        if (wasDown) Click();
        else if (!interactable) DisabledTapped?.Invoke();
    }

    protected override void OnEnable() => Everyone.Add(this);

    protected override void OnDisable()
    {
        Everyone.Remove(this);
        Hold(false);
        if (liftShare != 0) Lift(0);
    }

    protected override void OnUpdate()
    {
        var wantedLift = isDown ? -1 : Hovered == this && IsUsable && !AwaitsAim(Input.Input.Pointers[0]) ? 1 : 0;
        if (liftShare != wantedLift) Lift(Smooth.Toward(liftShare, wantedLift, Clock.RealDelta / LiftSeconds));
        var goal = !interactable ? DisabledTint
            : isDown ? (pressedSprite is null ? PressedTint : Colour.White)
            : wantedLift > 0 ? HoverTint : Colour.White;
        if (shownTint == goal || Target == null) return;
        Vector4 change = (Vector4)goal - shownTint;
        var step = Clock.RealDelta / FadeSeconds;
        shownTint = step >= 1 || change.LengthSquared() < 1e-5f ? goal : (Vector4)shownTint + change * step;
        Target.Tint = shownTint;
    }

    /// <summary>Raises the button by a share of its full lift, from -1 to 1.</summary>
    private void Lift(float share)
    {
        liftShare = share;
        // The box grows from the scale that it was given, which may have changed since the last time.
        if (Lifted.Scale != liftedScale) restingScale = Lifted.Scale;
        var size = Lifted.Size;
        Lifted.Scale = liftedScale = restingScale * (1 + share * LiftUnits / MathF.Max(MathF.Max(size.X, size.Y), 1));
    }

    /// <summary>Called for each press. Returns whether it still belongs to what the player saw before, and so doesn't count.</summary>
    private bool IgnoresPress()
    {
        if (Clock.RealNow - changedAt > NewPage.Seconds) return NewPage.IgnoresPress;
        if (awaitsRest) changedAt = Clock.RealNow;
        return true;
    }

    /// <summary>Whether a click doesn't count yet, because the pointer only came back here.</summary>
    private bool AwaitsAim(in Pointer pointer) => NeedsAim && NewPage.IsUnaimed(pointer);

    private void Hold(bool held)
    {
        if (isDown == held) return;
        isDown = held;
        ShowState();
    }

    private void ShowState()
    {
        if (Target is Image image && image != null) image.TemporarySprite = !interactable ? disabledSprite : isDown ? pressedSprite : null;
    }
}
