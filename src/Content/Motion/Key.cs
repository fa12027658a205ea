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

/// <summary>The meaning of a key for the game, which plays a clip from beat to beat.</summary>
public enum Beat
{
    None, Start, Top, Contact, End, Settle,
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
