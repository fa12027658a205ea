namespace Roguelike.Hero;

/// <summary>Tells a tap from a hold.</summary>
public sealed class TapHoldButton
{
    private const float HoldSeconds = .2f;

    private bool down, ignored, holding;
    private double downAt;

    public enum Edge
    {
        None, Tap, HoldStart,
    }

    /// <summary>Down for so long that it is no tap any more.</summary>
    public bool Holding => down && holding;

    public bool Held => down && !ignored;

    /// <param name="anew">It went down since the last step: if it was down then, it was let go unseen.</param>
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

    /// <summary>Begins anew after a gap: a press under way counts for nothing until it is released.</summary>
    public void Resync(bool isDown) => (down, ignored, holding) = (isDown, isDown, false);
}
