using System.Numerics;

namespace Content.Strongholds.Fire;

/// <summary>One puff's whole life.</summary>
internal readonly record struct Puff
{
    public Vector3 From { get; init; }

    /// <summary>In metres a second; the drag takes its share of it every second.</summary>
    public Vector3 Throw { get; init; }

    public float Drag { get; init; }

    /// <summary>Seconds until it comes; in an endless column the share of a life.</summary>
    public float Wait { get; init; }

    public float Life { get; init; }

    public float Small { get; init; }

    public float Large { get; init; }

    public Vector4 Tint { get; init; }

    /// <summary>How much the wind takes it along.</summary>
    public float Wind { get; init; }

    /// <summary>How much of it burns at first.</summary>
    public float Heat { get; init; }
}
