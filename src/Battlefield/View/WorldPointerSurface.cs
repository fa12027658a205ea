using Engine.Input;

namespace Battlefield.View;

/// <summary>
/// Reports what pointers do on the battlefield: everything that doesn't begin over the interface, and swipes that begin where it lets
/// them through. Two fingers never click, and neither does one that has strayed.
/// </summary>
[OnlyOne]
[Order(-100)]
public sealed class WorldPointerSurface : Component
{
    /// <summary>Real seconds after which a finger rests rather than taps.</summary>
    private const float MaxTapSeconds = .6f;

    private readonly Dictionary<int, Press> presses = [];
    /// <summary>Where pointers came down on the interface that may still turn out to be swipes, by their ids.</summary>
    private readonly Dictionary<int, Vector2> possibleSwipes = [];

    public event Action<int, Vector2>? Pressed;

    public event Action<int, Vector2>? Dragged;

    public event Action<int>? Released;

    /// <summary>Raised when the wheel was turned, with the number of notches away from the player.</summary>
    public event Action<float>? Scrolled;

    /// <summary>Raised for a click on the world, with the point on the screen and whether the pointer had rested there.</summary>
    public event Action<Vector2, bool>? Clicked;

    /// <summary>Raised for a tap on a part of the interface that lets swipes through, with the point on the screen.</summary>
    public event Action<Vector2>? TappedThrough;

    /// <summary>Raised when all presses were dropped.</summary>
    public event Action? Cancelled;

    /// <summary>Drops all presses, as if there had been none.</summary>
    public void Cancel()
    {
        possibleSwipes.Clear();
        if (presses.Count == 0) return;
        presses.Clear();
        Cancelled?.Invoke();
    }

    protected override void OnUpdate()
    {
        foreach (var pointer in Input.Pointers)
        {
            // The second of two quick presses on a page that the first one closed isn't meant for what lies behind it.
            if (pointer.Pressed && !PointerEvents.HasCaught(pointer)) Begin(pointer, canClick: presses.Count == 0 && !NewPage.IgnoresPress);
            else if (HasBecomeSwipe(pointer)) Begin(pointer, canClick: false);
            if (!presses.TryGetValue(pointer.Id, out var press)) continue;
            if (pointer.Cancelled)
            {
                Cancel();
                return;
            }
            if (pointer.Delta != default) Drag(pointer, press);
            if (pointer.Released || !pointer.Held && !pointer.Pressed) End(pointer);
        }
        if (Input.Wheel != 0 && !PointerEvents.IsOver(Input.MousePosition)) Scrolled?.Invoke(Input.Wheel);
    }

    protected override void OnDisable() => Cancel();

    /// <summary>Whether a pointer that came down on the interface has now moved so far that it means the view behind it.</summary>
    private bool HasBecomeSwipe(in Pointer pointer)
    {
        if (PointerEvents.CanSwipeWorld(pointer)) possibleSwipes[pointer.Id] = pointer.Position;
        if (!possibleSwipes.TryGetValue(pointer.Id, out var start)) return false;
        var isSwipe = pointer is { Held: true, Cancelled: false } && TouchSizes.HasStrayed(pointer, start);
        if (isSwipe || !pointer.Held) possibleSwipes.Remove(pointer.Id);
        if (!isSwipe && pointer is { Released: true, Cancelled: false } && presses.Count == 0) TappedThrough?.Invoke(start);
        return isSwipe;
    }

    private void Begin(in Pointer pointer, bool canClick)
    {
        presses[pointer.Id] = new(pointer.Position, Clock.RealNow, canClick);
        if (presses.Count > 1)
            foreach (var id in presses.Keys) presses[id] = presses[id] with { CanClick = false };
        Pressed?.Invoke(pointer.Id, pointer.Position);
    }

    private void Drag(in Pointer pointer, Press press)
    {
        if (press.CanClick && TouchSizes.HasStrayed(pointer, press.Start))
            presses[pointer.Id] = press = press with { CanClick = false };
        if (!press.CanClick) Dragged?.Invoke(pointer.Id, pointer.Position);
    }

    private void End(in Pointer pointer)
    {
        var canClick = presses.Remove(pointer.Id, out var press) && press.CanClick;
        Released?.Invoke(pointer.Id);
        if (canClick) Clicked?.Invoke(pointer.Position, Clock.RealNow - press.Since > MaxTapSeconds);
    }

    private readonly record struct Press(Vector2 Start, double Since, bool CanClick);
}
