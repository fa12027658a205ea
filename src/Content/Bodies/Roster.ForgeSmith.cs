using Content.Bodies.Parts;
using Content.Bodies.Tools;

namespace Content.Bodies;

public static partial class Roster
{
    /// <summary>A giant with a forge's fire inside.</summary>
    public static Blueprint ForgeSmith(float size = 1.05f)
    {
        var plan = new Blueprint("smith", Giants.Build with { Size = size });
        var (body, rock, ember) = (plan.Skeleton, Dyes.Hex(0x4a4d55), new Paint(Dyes.Hex(0xff6a1c), Glow: 1));
        return plan
            .Add(Giants.Hide(body, rock), Forge.Cracks(body, ember)).Add(Forge.Chimneys(body, rock * .85f, ember))
            .Add(Giants.Loincloth(body, Dyes.Leather * .8f, hem: .76f, ragged: 0))
            .Add(Giants.Face(body, rock, ember)).Add(Heads.Beard(body, rock * .7f, length: 2, triangles: 160))
            .Add(Hands.Fist(body, right: true, rock), Hands.Open(body, right: false, rock))
            .Hold(right: true, GiantTools.ForgeHammer(ember));
    }
}
