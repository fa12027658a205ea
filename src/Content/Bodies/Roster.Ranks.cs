using Content.Bodies.Parts;

namespace Content.Bodies;

public static partial class Roster
{
    /// <summary>The crown, banners and shoulder shield that a warlord wears over a stone giant's body; see <see cref="Body.DressUp"/>.</summary>
    public static Blueprint Warlord(float size = 1)
    {
        var plan = new Blueprint("Warlord", Giants.Build with { Size = size });
        var (body, iron, bronze) =
            (plan.Skeleton, new Paint(Dyes.Iron * 1.25f, Shine: .5f), new Paint(Dyes.Bronze * 1.1f, Shine: .7f));
        return plan.Add(Regalia.SwordCrown(body, iron, new(Dyes.Steel, Shine: 1)))
            .Add(Regalia.Banners(body, Dyes.Wood * 1.2f, Dyes.Hex(0xa85a4a))).Add(Regalia.ShieldPauldron(body, bronze));
    }

    /// <summary>The eye plate, horn and chain of the one-eyed warlord, worn over a stone giant's body.</summary>
    public static Blueprint OneEyed(float size = 1)
    {
        var plan = new Blueprint("OneEyed", Giants.Build with { Size = size });
        var (body, iron) = (plan.Skeleton, new Paint(Dyes.Iron * 1.35f, Shine: .5f));
        return plan.Add(Regalia.EyePlate(body, iron, new(Dyes.Hex(0xffd27a), Glow: .8f)))
            .Add(Regalia.Horn(body, Dyes.Bone * .95f), Regalia.Chain(body, iron));
    }

    /// <summary>The antlers, bear's pelt and braids of the eldest warlord, worn over a stone giant's body.</summary>
    public static Blueprint Elder(float size = 1)
    {
        var plan = new Blueprint("Elder", Giants.Build with { Size = size });
        var (body, bronze) = (plan.Skeleton, new Paint(Dyes.Bronze * 1.1f, Shine: .7f));
        return plan.Add(Regalia.Antlers(body, Dyes.Bone * .85f), Regalia.BearPelt(body, Dyes.PaleFur))
            .Add(Regalia.Braids(body, Dyes.Hex(0xdfe4e2), bronze));
    }
}
