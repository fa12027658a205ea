using System.Numerics;
using Engine.Graphics;

namespace Content.Props;

/// <summary>The stones that all banks, gorges and gates are built from, about a metre each.</summary>
public static class Stones
{
    private static readonly Lazy<Mesh>[] Carved =
    [
        Stone("Rock_A", seed: 40, sides: 8, new(1.05f, .82f, 1)), Stone("Rock_B", 52, 7, new(1.15f, .7f, .95f)),
        Stone("Rock_C", 57, 6, new(.95f, .95f, .9f)), Stone("Rock_D", 63, 10, new(1, .88f, 1.08f)),
    ];

    private static readonly Lazy<Mesh>[] Worn = [Stone("Pebble_A", 71, 0, new(1.1f, .62f, .9f)), Stone("Pebble_B", 74, 0, new(.95f, .8f, 1.05f))];

    public static Mesh[] All => [.. Carved.Select(static stone => stone.Value)];

    /// <summary>Returns a stone by its name, such as "Rock_A".</summary>
    public static Mesh Mesh(string name) => Carved[name[^1] - 'A'].Value;

    /// <summary>Returns a small stone, which has few details.</summary>
    public static Mesh Pebble(string name) => Worn[name[^1] - 'A'].Value;

    private static Lazy<Mesh> Stone(string name, int seed, int sides, Vector3 stretch) =>
        new(() => Rock.Carve(seed, sides, stretch).ToMesh(name));
}
