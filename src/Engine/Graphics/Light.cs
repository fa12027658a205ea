using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>A sun or a point light. The first sun lights the world and throws its shadows; point lights light what is near them.</summary>
public sealed class Light : Component
{
    /// <summary>Whether the light comes from everywhere along its forward axis instead of from its place.</summary>
    public bool IsSun { get; set; }

    public Colour Colour { get; set; } = Colour.White;

    public float Intensity { get; set; } = 1;

    /// <summary>Reach of a point light, in metres.</summary>
    public float Range { get; set; } = 10;

    /// <summary>Which point lights go first when there are more than can be shown at once.</summary>
    public LightRank Rank { get; set; }

    /// <summary>Darkness of a sun's shadows; 0 throws none.</summary>
    public float ShadowStrength { get; set; } = 1;

    /// <summary>
    /// Direction in which a sun throws its shadows, if it isn't the one in which it shines. All shadows are drawn anew whenever it
    /// changes, so it shouldn't follow a moving sun in every frame.
    /// </summary>
    public Quaternion? ShadowRotation { get; set; }

    /// <summary>The sun that lights the world: the first active one.</summary>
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
