namespace Content.Armies.Films;

/// <summary>
/// What a body looks like right now: a place in a take, and for a moment the row from which it slides there. It costs a few numbers,
/// whatever the body does.
/// </summary>
public struct Appearance
{
    /// <summary>Seconds in which one act turns into the next.</summary>
    private const float Turnover = .13f;

    private int before;
    private float turned, dye, dyed;

    public Act Act { get; private set; }

    /// <summary>How far the act has got, from 0 to 1 and on.</summary>
    public float Share { get; set; }

    /// <summary>How brightly a blow still flashes on it.</summary>
    public float Flash { get; set; }

    /// <summary>What a copy's placement says of its light: how brightly it flashes, or, below 0, the colour that all of it has.</summary>
    public readonly float Light => dyed > 0 ? -dye : Flash;

    /// <summary>The degree of detail in which it was last shown.</summary>
    public int Detail { get; set; }

    public void Begin(Reel reel, Act act, float share = 0)
    {
        before = reel[Act].At(Share).Row;
        (Act, Share, turned) = (act, share, 0);
    }

    /// <summary>Gives all of it one colour for a moment. Until that is over another one changes nothing.</summary>
    /// <param name="dye">Packed as a livery is.</param>
    public void Dye(float dye, float seconds)
    {
        if (dyed <= 0) (this.dye, dyed) = (dye, seconds);
    }

    public void Advance(float seconds)
    {
        turned += seconds / Turnover;
        dyed -= seconds;
        Flash = MathF.Max(0, Flash - seconds * 4.5f);
    }

    /// <summary>The two rows of the film between which it is, and how far from the first.</summary>
    public readonly (int Row, int Next, float Share) Read(Reel reel)
    {
        var now = reel[Act].At(Share);
        return turned < 1 ? (before, now.Row, turned * turned * (3 - 2 * turned)) : now;
    }
}
