namespace Roguelike.Hero;

/// <summary>Distinguishes a tap on a button from holding it.</summary>
public sealed class TapHoldButton
{
    private const float HoldSeconds = .2f;

    private bool down, ignored, holding;
    private double downAt;

    public enum Edge
    {
        None, Tap, HoldStart,
    }

    /// <summary>Whether the button has been down for too long to be a tap.</summary>
    public bool Holding => down && holding;

    public bool Held => down && !ignored;

    /// <param name="anew">Whether the button went down since the last step. If it was already down then, it was released in between.</param>
    public Edge Step(bool isDown, double now, bool anew = false)
    {
        var wasDown = down;
        var result = wasDown && (anew || !isDown) && !holding && !ignored ? Edge.Tap : Edge.None;
        down = isDown;
        if (!isDown) return result;
        if (!wasDown || anew) (downAt, ignored, holding) = (now, false, false);
        if (!holding && !ignored && now - downAt >= HoldSeconds)
        {
            holding = true;
            result = Edge.HoldStart;
        }
        return result;
    }

    /// <summary>Starts again after a gap: a press that is under way doesn't count until the button is released.</summary>
    public void Resync(bool isDown) => (down, ignored, holding) = (isDown, isDown, false);
}
