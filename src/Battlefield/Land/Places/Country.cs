using Content.Places;

namespace Battlefield.Land.Places;

/// <summary>What a battle's land is like beyond its map: light, rock, water, woods, and how it goes on around the edge.</summary>
public sealed record Country
{
    /// <summary>Light, air and the colours of the soil.</summary>
    public required ArenaTheme Theme { get; init; }

    /// <summary>How many levels the land climbs for each cell beyond the northern, eastern, southern and western edge.</summary>
    public Vector4 Rims { get; init; } = new(.9f, .8f, -.5f, .8f);

    /// <summary>How broken the land around is.</summary>
    public float Rugged { get; init; } = 1.2f;

    public Vector3 Rock { get; init; } = new(.54f, .51f, .47f);

    /// <summary>What people build of on open land: the land's own rock, bleached by many summers.</summary>
    public Vector3 Drystone => Vector3.Lerp(Rock, new(.52f, .48f, .42f), .4f) * 1.04f;

    /// <summary>How much of the open land is strewn with boulders, 0 to 1.</summary>
    public float Stony { get; init; } = .42f;

    /// <summary>The level from which snow lies, and over how many levels it comes.</summary>
    public float SnowLine { get; init; } = 100;

    /// <summary>How high water stands, in metres; none lies lower.</summary>
    public float Water { get; init; } = -1000;

    public Vector3 Deep { get; init; } = new(.03f, .075f, .085f);

    /// <summary>Which woods and meadows chance has laid out.</summary>
    public int Seed { get; init; } = 8;

    /// <summary>What grows together, and from which to which level.</summary>
    public Grove[] Groves { get; init; } = [];

    /// <summary>The share of open land that is wooded.</summary>
    public float Woods { get; init; } = .45f;

    /// <summary>How thickly fallen leaves lie under the trees.</summary>
    public float Litter { get; init; } = .7f;

    /// <summary>The share of level land near the village that is mown.</summary>
    public float Fields { get; init; }

    /// <summary>What grows between the tufts on dry slopes: bracken, heather, whatever colours the land in autumn.</summary>
    public Vector3 Bracken { get; init; } = new(.42f, .355f, .24f);

    /// <summary>How much of the slopes it covers.</summary>
    public float Carpet { get; init; } = .42f;

    /// <summary>What people have left there, and how many of each.</summary>
    public (Landmark Kind, int Count)[] Landmarks { get; init; } = [];
}
