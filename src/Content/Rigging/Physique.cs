namespace Content.Rigging;

/// <summary>Proportions of a body, in metres. The defaults are a man of 1.8 m, seven heads tall.</summary>
public readonly record struct Physique()
{
    public float Height { get; init; } = 1.8f;
    public float HipHeight { get; init; } = .94f;
    public float ShoulderHeight { get; init; } = 1.455f;

    /// <summary>Height at which the skull sits on the neck.</summary>
    public float NeckHeight { get; init; } = 1.575f;
    public float HipSpread { get; init; } = .095f;
    public float ShoulderSpread { get; init; } = .195f;
    public float FootSpread { get; init; } = .14f;
    public float UpperArm { get; init; } = .285f;
    public float ForeArm { get; init; } = .265f;

    /// <summary>Metres that the shoulders hang in front of the hips.</summary>
    public float Stoop { get; init; }

    /// <summary>Metres that the head hangs in front of the shoulders.</summary>
    public float HeadForward { get; init; } = .01f;

    /// <summary>Thickness of the flesh, relative to a man's. The sizes of head and hands are relative as well.</summary>
    public float Girth { get; init; } = 1;
    public float HeadSize { get; init; } = 1;
    public float HandSize { get; init; } = 1;

    /// <summary>Scale of the finished body as a whole, so that neighbours differ in height.</summary>
    public float Size { get; init; } = 1;
}
