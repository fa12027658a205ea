using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>The first sun lights the world and throws its shadows; point lights light what is near them.</summary>
public sealed class Light : Component
{
    /// <summary>Shines from everywhere along its forward axis instead of from its place.</summary>
    public bool IsSun { get; set; }

    public Colour Colour { get; set; } = Colour.White;

    public float Intensity { get; set; } = 1;

    /// <summary>How far a point light reaches, in metres.</summary>
    public float Range { get; set; } = 10;

    /// <summary>Which point lights go first when there are more than can be shown at once.</summary>
    public LightRank Rank { get; set; }

    /// <summary>How dark a sun's shadows are; 0 throws none.</summary>
    public float ShadowStrength { get; set; } = 1;

    /// <summary>
    /// From where a sun's shadows are thrown, if not from where it shines: while it moves they would all have to be drawn anew.
    /// </summary>
    public Quaternion? ShadowTurn { get; set; }

    /// <summary>The sun that counts: the first active one.</summary>
    public static Light? Sun
    {
        get
        {
            foreach (var light in Find.All<Light>())
                if (light.IsSun && light.Enabled) return light;
            return null;
        }
    }
}
