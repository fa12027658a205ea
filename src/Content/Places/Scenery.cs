using System.Numerics;
using Content.Plants;

namespace Content.Places;

/// <summary>A stone by its place and breadth in metres; a tall one is a standing stone that somebody set up.</summary>
public readonly record struct Stone(float X, float Z, float Size, float Tall = .75f);

/// <summary>The watchtower by its bearing and the way its door looks, in degrees; a ruin has lost its top.</summary>
public readonly record struct Tower(float Bearing, float Turn, bool Ruin = false);

/// <summary>A far mountain: bearing in degrees, distance, height and breadth in metres.</summary>
public readonly record struct Peak(float Bearing, float Far, float High, float Broad);

/// <summary>What stands where. Tables like these are all that tells one place from another of the same theme.</summary>
public sealed record Scenery(Tower Tower, Vector2[] Fires, Stone[] Stones, Seedling[] Chosen, Sowing[] Sown, Peak[] Peaks)
{
    /// <summary>Still water or ice: place and radius; none when the radius is 0.</summary>
    public Vector3 Pool { get; init; }

    /// <summary>Burnt houses: place and the way they stand, in radians.</summary>
    public Vector3[] Wrecks { get; init; } = [];

    /// <summary>Smoke on the horizon and above ruins: place and height.</summary>
    public Vector3[] Smoke { get; init; } = [];

    /// <summary>A grassy moor with autumn woods about it and a twin-headed white mountain over the gate.</summary>
    public static readonly Scenery Moor = new(
        new Tower(31, 35),
        [new(-3.4f, 5), new(6.4f, 6)],
        [
            new(12.5f, 8, 1.5f), new(14.6f, 7, .8f), new(11, 6.6f, .45f), new(-9.5f, 17, 1.1f), new(-11, 16, .6f), new(18.5f, -3.8f, .9f), new(-15, -6, 1.2f), new(-16.6f, -5, .7f),
            new(7, -16, 1.2f), new(22, 13, 1.1f), new(-22, 12, .9f), new(5.2f, -4.8f, .4f), new(-6, -2.6f, .32f), new(9.6f, 19.5f, .8f), new(-4.5f, 21, .7f), new(4.6f, -5.6f, .24f),
        ],
        [
            new(Plant.Oak, -14.5f, 9, 1.05f, 3), new(Plant.Birch, -19, 2.5f, 1.1f, 8), new(Plant.Birch, -20.5f, 4.4f, .9f, 9), new(Plant.Rowan, -12.6f, 19.8f, 1, 12),
            new(Plant.Birch, -8, 22, 1.05f, 21), new(Plant.Rowan, 15.5f, 15, 1, 5), new(Plant.Birch, 19.5f, 14.5f, 1, 17), new(Plant.Birch, 21, 9, 1.1f, 14), new(Plant.Pine, 23, 27, .95f, 4),
        ],
        [
            new(Plant.Birch, 5, 17, 25), new(Plant.Rowan, 4, 17, 25), new(Plant.Juniper, 10, 14, 25.5f), new(Plant.Shrub, 18, 15, 26), new(Plant.Fern, 36, 12, 26), new(Plant.Tuft, 70, 8, 26), new(Plant.Flower, 60, 5, 25),
            new(Plant.Birch, 22, 31, 60, .9f, 1.4f), new(Plant.Oak, 6, 32, 55, .9f, 1.2f), new(Plant.Rowan, 10, 30, 50), new(Plant.Fir, 34, 32, 75, .9f, 1.6f), new(Plant.Pine, 14, 31, 70, .9f, 1.4f),
        ],
        [new(-16, 560, 84, 210), new(-6, 575, 74, 170), new(42, 470, 74, 150), new(170, 520, 100, 200), new(-110, 500, 90, 190)]);

    /// <summary>A high pass in snow: a frozen tarn, standing stones, sharp peaks close by, dark firs.</summary>
    public static readonly Scenery Frost = new(
        new Tower(-14, -20),
        [new(-3.6f, 3.5f), new(6.2f, 4.2f)],
        [
            new(-8.4f, 7.5f, .62f, 3.4f), new(-9.8f, 10.6f, .7f, 4), new(-8.2f, 13.8f, .6f, 3.2f), new(-4.6f, 16, .66f, 3.7f), new(10.5f, 1, 1.1f), new(9.2f, .2f, .5f), new(18.5f, 10, 1.4f), new(19.8f, 8.4f, .8f),
            new(5.4f, 14.5f, .9f), new(-14, -3, 1.3f), new(-15.4f, -1.6f, .6f), new(21, -3, 1), new(-20, 9, 1.2f), new(4.2f, -5.4f, .3f), new(6, -15, 1.1f),
        ],
        [new(Plant.Fir, 18.5f, 14, 1.2f, 4), new(Plant.Fir, 20.8f, 11.5f, .9f, 6), new(Plant.Fir, -17.5f, 5, 1.15f, 9), new(Plant.Fir, -19.5f, 8, .8f, 2), new(Plant.Rowan, -13, 1.5f, 1.1f, 21), new(Plant.Birch, 14, 17.5f, 1, 8)],
        [
            new(Plant.Fir, 6, 19, 25.5f, .5f, 1), new(Plant.Juniper, 7, 15, 25.5f), new(Plant.Shrub, 8, 16, 26), new(Plant.Tuft, 26, 8, 26, .6f, .9f), new(Plant.Birch, 4, 20, 25.5f),
            new(Plant.Fir, 62, 31, 70, .9f, 1.7f), new(Plant.Pine, 10, 31, 60, .9f, 1.4f), new(Plant.Birch, 12, 31, 50),
        ],
        [new(25, 350, 100, 125), new(39, 390, 76, 120), new(-34, 360, 96, 130), new(2, 520, 96, 190), new(100, 380, 110, 130), new(190, 420, 120, 160), new(-120, 380, 110, 140)])
    { Pool = new(11.5f, 9, 6.2f) };

    /// <summary>What fire has left of a settlement: a broken tower, black trunks, embers that still smoke.</summary>
    public static readonly Scenery Ash = new(
        new Tower(21, 30, Ruin: true),
        [new(-4.2f, 6), new(6.4f, 4)],
        [
            new(9.5f, 13, 1.2f), new(11, 12.2f, .7f), new(10.2f, 10.8f, .45f), new(-15, 15, 1.2f), new(16, 2, 1), new(-15, -3, .9f), new(6.5f, -15, 1.2f), new(-6.5f, 19, .8f), new(3.9f, -4.6f, .35f), new(20, 8, 1.3f), new(-5.5f, -3, .3f),
        ],
        [new(Plant.Oak, -12.5f, 5.5f, 1, 3), new(Plant.Pine, 13.5f, 7, 1, 5), new(Plant.Pine, 16, 10.5f, .8f, 7), new(Plant.Birch, -17, 10, 1, 12)],
        [
            new(Plant.Pine, 7, 16, 25, .6f, 1), new(Plant.Birch, 5, 16, 25), new(Plant.Shrub, 20, 8, 26), new(Plant.Tuft, 22, 8, 26, .5f, .8f),
            new(Plant.Pine, 34, 31, 65, .7f, 1.3f), new(Plant.Fir, 24, 31, 65, .7f, 1.4f), new(Plant.Oak, 8, 31, 50),
        ],
        [new(-24, 480, 120, 190), new(16, 560, 60, 220), new(60, 420, 84, 150), new(170, 520, 100, 200), new(-110, 500, 90, 190)])
    {
        Wrecks = [new(-8.2f, 12.5f, .5f), new(15.5f, 14, 2.4f)],
        Smoke = [new(-46, 96, 62), new(34, 128, 70), new(96, 84, 50), new(13, 33, 30), new(16, 15, 11), new(-8, 13, 9)],
    };

    /// <summary>Every plant once, in two rows, to be looked at by itself.</summary>
    public static readonly Scenery Nursery = new(
        new Tower(120, 0),
        [new(-20, -20), new(20, -20)],
        [new(-6.5f, -1.5f, .7f), new(6.8f, -1, .5f, 2.5f)],
        [
            new(Plant.Oak, -11, 7, 1, 3), new(Plant.Birch, -5.4f, 7, 1, 8), new(Plant.Pine, -1, 8, .9f, 4), new(Plant.Fir, 4, 8, .9f, 6), new(Plant.Rowan, 8.4f, 7, 1, 5), new(Plant.Juniper, 11.6f, 6, 1, 7),
            new(Plant.Fern, -4, -2, 1, 2), new(Plant.Shrub, -1.6f, -1.4f, 1, 2), new(Plant.Tuft, 2.2f, -2, 1, 2), new(Plant.Flower, 4.2f, -2.4f, 1, 2),
        ],
        [], Moor.Peaks);
}
