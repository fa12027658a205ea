namespace Roguelike.Hud;

/// <summary>An area that can be touched, by several fingers at once.</summary>
[Requires(typeof(Box))]
public sealed class TouchPad : Component, IPointerTarget
{
    private int fingers;

    public Box Box => Get<Box>()!;

    public Image Face => Get<Image>()!;

    public bool Held => fingers > 0;

    /// <summary>Seconds of real time at which the pad was last touched.</summary>
    public double PressedAt { get; private set; }

    /// <summary>Whether the pad shrinks under a finger, as buttons do.</summary>
    public bool ShrinksWhenPressed { get; set; }

    /// <summary>Returns whether the pad takes a touch now. Without it, the pad always does.</summary>
    public Func<bool>? CanPress { get; set; }

    public Action<Pointer>? Down { get; set; }

    public Action<Pointer>? Dragged { get; set; }

    public Action<Pointer>? Up { get; set; }

    void IPointerTarget.Press(in Pointer pointer)
    {
        if (CanPress is { } listens && !listens()) return;
        fingers++;
        PressedAt = Clock.RealNow;
        if (ShrinksWhenPressed) Box.Scale = new(.92f);
        Down?.Invoke(pointer);
    }

    void IPointerTarget.Drag(in Pointer pointer) => Dragged?.Invoke(pointer);

    void IPointerTarget.Release(in Pointer pointer, bool inside)
    {
        if (fingers == 0) return;
        fingers--;
        Box.Scale = Vector2.One;
        Up?.Invoke(pointer);
    }

    protected override void OnDisable() => (fingers, Box.Scale) = (0, Vector2.One);
}
