using System.Numerics;

namespace Content.Shaping;

/// <summary>
/// Vertex of a shape, with everything that the game's shaders read from it. <para>All shapes: place, normal, and a colour as the screen
/// shows it; more than 1 glows.</para> <para> Plants: the colour's alpha is how much sunlight shines through. The first texture
/// coordinates say how far the wind carries the vertex beyond the bend of the whole plant, from 0 for bark to 1 for a leaf's tip, and
/// in which order leaves fall, from just above 0 (first) to 1 (last); 0 is wood, which never falls. The second ones hold the stalk into
/// which a leaf vanishes when it has fallen. Crowns add the vertex's place on the picture of leaves that covers them, and how ragged
/// they are: above 0 for closed crowns, which are ragged where their outline is seen; below 0 for open ones, which are ragged at this
/// vertex from every side. Code that merges plants adds a third set: the root's place, and the number 1000.
/// </para>
/// </summary>
/// <param name="Map">First half of the first texture coordinates.</param>
/// <param name="Stalk">Second texture coordinates.</param>
/// <param name="Leaves">Second half of the first texture coordinates.</param>
public readonly record struct ShapeVertex(Vector3 Place, Vector3 Normal, Vector4 Colour, Vector2 Map = default,
    Vector3 Stalk = default, Vector2 Leaves = default, float Ragged = 0);
