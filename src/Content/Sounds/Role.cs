namespace Content.Sounds;

/// <summary>Purpose of a sound. All clips of one role are equally loud, in LUFS over their loudest 400 ms.</summary>
/// <param name="Floor">Share of its peak below which a sound's end is cut off.</param>
public readonly record struct Role(string Name, float Loudness, float Floor = 0.001f)
{
    // The roles down to Weight are for short blows, which can't be louder than this without being squashed flat.
    public static readonly Role Tap = new("tap", -28);
    // Steps are soft, and many feet share a few voices with the cries of a fight, so steps end as soon as they can't be heard.
    public static readonly Role Step = new("step", -25, Floor: 0.01f);
    public static readonly Role Tread = new("tread", -25.5f);
    public static readonly Role Hit = new("hit", -19.5f);
    public static readonly Role Metal = new("metal", -19);
    public static readonly Role Rubble = new("rubble", -21);
    public static readonly Role Weight = new("weight", -20);

    public static readonly Role Air = new("air", -22.5f);
    public static readonly Role Foley = new("foley", -24);
    public static readonly Role Interface = new("interface", -21);
    public static readonly Role Fire = new("fire", -23);
    public static readonly Role Bed = new("bed", -18);
    public static readonly Role Blast = new("blast", -17);
    public static readonly Role Voice = new("voice", -18);
    // Thralls cry out at every blow, so a cry is quieter than the blow itself.
    public static readonly Role Cry = new("cry", -20);
    public static readonly Role Giant = new("giant", -16);
    public static readonly Role Signal = new("signal", -15);
}
