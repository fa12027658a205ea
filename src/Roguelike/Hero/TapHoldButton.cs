namespace Roguelike.Hero;

/// <summary>Tells a tap from a hold.</summary>
public sealed class TapHoldButton
{
    private const float HoldSeconds = .2f;

    private bool down, ignored, holding;
    private float downAt;

    public enum Edge
    {
        None, Tap, HoldStart,
    }

    /// <summary>Down for so long that it is no tap any more.</summary>
    public bool Holding => down && holding;

    public bool Held => down && !ignored;

    public Edge Step(bool isDown, float now)
    {
        var (wasDown, result) = (down, Edge.None);
        down = isDown;
        if (!isDown) return wasDown && !holding && !ignored ? Edge.Tap : Edge.None;
        if (!wasDown) (downAt, ignored, holding) = (now, false, false);
        if (!holding && !ignored && now - downAt >= HoldSeconds)
        {
            holding = true;
            result = Edge.HoldStart;
        }
        return result;
    }

    /// <summary>Begins anew after a gap: a press under way counts for nothing until it is released.</summary>
    public void Resync(bool isDown) => (down, ignored, holding) = (isDown, isDown, false);
}
