using Content.Places;

namespace Battlefield.Land.Places;

/// <summary>Character of the country in which a battle lies: light, rock, water, woods, and how the land goes on beyond the map.</summary>
public sealed record Country
{
    /// <summary>Light, air and the colours of the soil.</summary>
    public required ArenaTheme Theme { get; init; }

    /// <summary>Levels by which the land climbs with each cell beyond the northern, eastern, southern and western edge.</summary>
    public Vector4 RimSlopes { get; init; } = new(.9f, .8f, -.5f, .8f);

    /// <summary>How much higher and lower single cells around the map lie.</summary>
    public float Ruggedness { get; init; } = 1.2f;

    /// <summary>Colour of the country's rock.</summary>
    public Vector3 Rock { get; init; } = new(.54f, .51f, .47f);

    /// <summary>Colour of walls and other stones on open land: the country's own rock, bleached by many summers.</summary>
    public Vector3 StoneColour => Vector3.Lerp(Rock, new(.52f, .48f, .42f), .4f) * 1.04f;

    /// <summary>How much of the open land is strewn with boulders, from 0 to 1.</summary>
    public float BoulderShare { get; init; } = .42f;

    /// <summary>The level from which on snow lies.</summary>
    public float SnowLine { get; init; } = 100;

    /// <summary>Height of the water's surface in metres. Lower land is flooded.</summary>
    public float WaterHeight { get; init; } = -1000;

    public Vector3 DeepWaterColour { get; init; } = new(.03f, .075f, .085f);

    /// <summary>Seed of the chance that lays out woods and meadows.</summary>
    public int Seed { get; init; } = 8;

    /// <summary>Groups of plants that grow together, each with the levels on which it grows.</summary>
    public Grove[] Groves { get; init; } = [];

    /// <summary>The share of open land that is wooded.</summary>
    public float WoodShare { get; init; } = .45f;

    /// <summary>How thickly fallen leaves lie under the trees.</summary>
    public float LeafLitter { get; init; } = .7f;

    /// <summary>Share of the level land near villages that is farmed.</summary>
    public float FieldShare { get; init; }

    /// <summary>Colour of the plants between the tufts of grass on dry slopes, such as bracken and heather in autumn.</summary>
    public Vector3 BrackenColour { get; init; } = new(.42f, .355f, .24f);

    /// <summary>How much of the slopes those plants cover, from 0 to 1.</summary>
    public float BrackenShare { get; init; } = .42f;

    /// <summary>What stands on the open land, and how many of each kind.</summary>
    public (Landmark Kind, int Count)[] Landmarks { get; init; } = [];
}
