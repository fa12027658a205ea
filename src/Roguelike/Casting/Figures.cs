using Content.Bodies;
using Content.Bodies.Tools;

namespace Roguelike.Casting;

/// <summary>All bodies of the game, made once on all cores while the title is still coming up.</summary>
public static class Figures
{
    /// <summary>Giants are built man-high and enlarged by their templates.</summary>
    public const float GiantScale = 2.1f;

    private static readonly Lazy<Figure[]> Everyone = new(Build);

    private static readonly Lazy<Body[]> Ranks = new(static () =>
        Workshop.Build([Roster.Warlord(1 / GiantScale), Roster.OneEyed(1 / GiantScale), Roster.Elder(1 / GiantScale)]));

    private static readonly Lazy<Mesh> Planks = new(static () => Workshop.Forge(Shields.Planks()));

    private static readonly Lazy<Mesh> Vota = new(static () => Workshop.Forge(Drums.Vota()));

    public static Figure Swordsman => Everyone.Value[0];

    public static Figure Bowman => Everyone.Value[1];

    public static Figure Axeman => Everyone.Value[2];

    public static Figure Abrek => Everyone.Value[3];

    /// <summary>Three who were worn down in different ways.</summary>
    public static Figure[] Thralls => [Everyone.Value[4], .. Everyone.Value[12..14]];

    public static Figure Slinger => Everyone.Value[5];

    public static Figure Giant => Everyone.Value[6];

    public static Figure Smith => Everyone.Value[7];

    public static Figure SwordGiant => Everyone.Value[8];

    /// <summary>In ochre, burgundy and charcoal.</summary>
    public static Figure[] Kinsmen => Everyone.Value[9..12];

    /// <summary>What giants wear for their rank: the warlord, the one-eyed and the elder.</summary>
    public static Body[] Regalia => Ranks.Value;

    public static Mesh ThrallShield => Planks.Value;

    public static Mesh WarDrum => Vota.Value;

    public static Figure Of(HeroClass hero) => hero switch
    {
        HeroClass.Bowman => Bowman,
        HeroClass.Axeman => Axeman,
        HeroClass.Abrek => Abrek,
        _ => Swordsman,
    };

    public static void Prepare() => Task.Run(static () => (Everyone.Value, Ranks.Value, Planks.Value, Vota.Value));

    private static Figure[] Build()
    {
        (Blueprint Plan, AnimationRig Rig)[] plans =
        [
            (Roster.Swordsman(), AnimationRig.Swordsman), (Roster.Bowman(), AnimationRig.Bowman),
            (Roster.Axeman(), AnimationRig.Axeman), (Roster.Abrek(), AnimationRig.AbrekHero),
            (Roster.Thrall(), AnimationRig.Thrall), (Roster.Slinger(), AnimationRig.Slinger),
            (Roster.StoneGiant(size: 1 / GiantScale), AnimationRig.Giant),
            (Roster.ForgeSmith(size: 1.05f / GiantScale), AnimationRig.Pkharmat),
            (Roster.SwordGiant(size: 1), AnimationRig.Seska),
            (Roster.Kinsman(0), AnimationRig.Kinsman), (Roster.Kinsman(1), AnimationRig.Kinsman),
            (Roster.Kinsman(2), AnimationRig.Kinsman),
            (Roster.Thrall(1), AnimationRig.Thrall), (Roster.Thrall(2), AnimationRig.Thrall),
        ];
        var bodies = Workshop.Build([.. plans.Select(static plan => plan.Plan)]);
        return [.. plans.AsParallel().AsOrdered().Select((plan, i) => Figure.Of(bodies[i], plan.Rig))];
    }
}
