using System.Numerics;

namespace Content.Shaping;

/// <summary>
/// One corner of a shape, with all that the world's shaders read from it.
/// <para>Everything: place, normal, and a colour as the screen shows it; more than 1 glows.</para>
/// <para>
/// Plants: the colour's alpha is how much sun shines through. The first texture coordinates hold how far the wind carries a
/// corner beyond the plant's own bend, 0 for bark up to 1 for a leaf's tip, and in which order leaves fall, from above 0 (first)
/// to 1 (last); 0 is wood, which never does. The second ones hold the stalk into which a leaf vanishes when it has fallen.
/// Crowns add where a corner lies on the picture of leaves that covers them, and how ragged they are: closed ones, above 0, where
/// the eye meets their rim; open ones, below 0, at this corner from wherever they are seen.
/// Merged plants get a third set from whoever merges them: the root's place and 1000 more than the corner's height above it.
/// </para>
/// </summary>
/// <param name="Map">The first texture coordinates.</param>
/// <param name="Stalk">The second ones.</param>
/// <param name="Leaves">The other half of the first ones.</param>
public readonly record struct Corner(Vector3 Place, Vector3 Normal, Vector4 Colour, Vector2 Map = default,
    Vector3 Stalk = default, Vector2 Leaves = default, float Ragged = 0);
