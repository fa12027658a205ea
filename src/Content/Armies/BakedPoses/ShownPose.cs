namespace Content.Armies.BakedPoses;

/// <summary>
/// The pose that a body shows right now: a moment of an act, and for a short time the earlier pose from which it blends there. It is
/// only a few numbers, whatever the body does.
/// </summary>
public struct ShownPose
{
    /// <summary>Seconds in which one act blends into another.</summary>
    private const float BlendSeconds = .13f;

    /// <summary>The row of the earlier pose, and how far the body has blended from it to the act; from 1 on, only the act shows.</summary>
    private int previousRow;
    private float blended;

    /// <summary>The colour of the whole body, and the seconds for which it stays.</summary>
    private float dye, dyeSeconds;

    public FighterAct Act { get; private set; }

    /// <summary>Share of the act that has passed; further rounds count on above 1.</summary>
    public float Share { get; set; }

    /// <summary>Brightness of the flash after a blow.</summary>
    public float Flash { get; set; }

    /// <summary>The light in a copy's placement: the brightness of the flash or, below 0, the colour of the whole body.</summary>
    public readonly float Light => dyeSeconds > 0 ? -dye : Flash;

    /// <summary>The degree of detail in which the body was last shown.</summary>
    public int Detail { get; set; }

    public void Begin(BakedBody body, FighterAct act, float share = 0)
    {
        // A blend that has only begun still shows the pose before it.
        if (blended >= .5f) previousRow = body[Act].At(Share).Row;
        (Act, Share, blended) = (act, share, 0);
    }

    /// <summary>Colours the whole body for some seconds. Until they are over, a further colour is ignored.</summary>
    /// <param name="dye">The colour, packed by <see cref="Figures.Livery.Pack"/>.</param>
    public void Dye(float dye, float seconds)
    {
        if (dyeSeconds <= 0) (this.dye, dyeSeconds) = (dye, seconds);
    }

    public void Advance(float seconds)
    {
        blended += seconds / BlendSeconds;
        dyeSeconds -= seconds;
        Flash = MathF.Max(0, Flash - seconds * 4.5f);
    }

    /// <summary>Returns the two rows of the pose texture between which the pose lies, and the share of the second.</summary>
    public readonly (int Row, int Next, float Share) Read(BakedBody body)
    {
        var now = body[Act].At(Share);
        return blended < 1 ? (previousRow, now.Row, blended * blended * (3 - 2 * blended)) : now;
    }
}
