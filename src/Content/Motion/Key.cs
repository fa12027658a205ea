using Content.Rigging;

namespace Content.Motion;

/// <summary>How a movement passes through a key.</summary>
public enum Flow
{
    /// <summary>It comes to rest and starts again.</summary>
    Rest,

    /// <summary>It swings through.</summary>
    Pass,

    /// <summary>It arrives at full speed and is slowed from there.</summary>
    Strike,

    /// <summary>It arrives at full speed and stops dead.</summary>
    Crash,
}

/// <summary>
/// The meaning of a key for the game, which plays a clip from beat to beat. The roguelike's AnimationRigs repeat the moments of these
/// keys as numbers, so a moment must be changed in both places.
/// </summary>
public enum Beat
{
    None,

    /// <summary>The body begins to wind up.</summary>
    Start,

    /// <summary>The wind-up is complete, and the weapon begins its way to the target.</summary>
    Top,

    /// <summary>The blow lands, or the missile leaves. A falling body meets the ground, and a struck one is thrown back furthest.</summary>
    Contact,

    /// <summary>The movement has swung through.</summary>
    End,

    /// <summary>The body is back in its usual stance.</summary>
    Settle,
}

/// <summary>A stance at a moment of a clip.</summary>
public readonly record struct Key(float At, Stance Stance, Flow Flow = Flow.Pass, Beat Beat = Beat.None)
{
    public static Key Start(float at, Stance stance) => new(at, stance, Flow.Rest, Beat.Start);

    public static Key Top(float at, Stance stance) => new(at, stance, Flow.Rest, Beat.Top);

    public static Key Pass(float at, Stance stance) => new(at, stance);

    public static Key Rest(float at, Stance stance) => new(at, stance, Flow.Rest);

    public static Key Contact(float at, Stance stance, Flow flow = Flow.Strike) => new(at, stance, flow, Beat.Contact);

    public static Key End(float at, Stance stance) => new(at, stance, Flow.Rest, Beat.End);

    public static Key Settle(float at, Stance stance) => new(at, stance, Flow.Rest, Beat.Settle);
}
