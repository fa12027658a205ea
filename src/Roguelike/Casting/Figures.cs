using Content.Bodies;
using Content.Bodies.Serpent;
using Content.Bodies.Tools;

namespace Roguelike.Casting;

/// <summary>The bodies of all characters, made once and on all cores while the title screen is still loading.</summary>
public static class Figures
{
    /// <summary>Factor by which templates enlarge giants, whose meshes are only as tall as a man.</summary>
    public const float GiantScale = 2.1f;

    private static readonly Lazy<Figure>
        Sabre = Made(static () => Roster.Swordsman(), AnimationRigs.Swordsman), Bow = Made(static () => Roster.Bowman(), AnimationRigs.Bowman),
        Axe = Made(static () => Roster.Axeman(), AnimationRigs.Axeman), Knives = Made(static () => Roster.Abrek(), AnimationRigs.AbrekHero),
        Sling = Made(static () => Roster.Slinger(), AnimationRigs.Slinger),
        Shadow = Made(static () => Roster.Ambusher(), AnimationRigs.Thrall),
        Club = Made(static () => Roster.StoneGiant(size: 1 / GiantScale), AnimationRigs.Giant),
        Hammer = Made(static () => Roster.ForgeSmith(size: 1.05f / GiantScale), AnimationRigs.Pkharmat),
        GreatSword = Made(static () => Roster.SwordGiant(size: 1), AnimationRigs.Seska);

    private static readonly Lazy<Figure>[]
        Brothers = [.. Enumerable.Range(0, 3).Select(static who => Made(() => Roster.Kinsman(who), AnimationRigs.Kinsman))],
        Pressed = [.. Enumerable.Range(0, 3).Select(static who => Made(() => Roster.Thrall(who), AnimationRigs.Thrall))];

    /// <summary>Meshes of the swordsman in the colours of guests.</summary>
    private static readonly Lazy<Mesh>[] Coats =
    [
        .. new[] { Dyes.Ochre, Dyes.Hex(0x7a1f33), Dyes.Hex(0x4a5163) }.Select(static dye =>
            new Lazy<Mesh>(() => BodyBuilder.Build([Roster.Swordsman(dye)])[0].Skin)),
    ];

    private static readonly Lazy<SerpentBody> Coils = new(SerpentBuilder.Build);

    private static readonly Lazy<Body[]> Ranks = new(static () =>
        BodyBuilder.Build([Roster.Warlord(1 / GiantScale), Roster.OneEyed(1 / GiantScale), Roster.Elder(1 / GiantScale)]));

    private static readonly Lazy<Mesh>
        Planks = new(static () => BodyBuilder.MakeTool(Shields.Planks())), Vota = new(static () => BodyBuilder.MakeTool(Drums.Vota()));

    /// <summary>Returns the body of one of three kinsmen, dressed in ochre, burgundy or charcoal.</summary>
    public static Figure Kinsman(int who) => Brothers[who].Value;

    /// <summary>Returns the swordsman's mesh in the colour of a guest's seat, from 1.</summary>
    public static Mesh Joiner(int colour) => Coats[colour - 1].Value;

    /// <summary>Returns the body of one of three thralls, each worn down in another way.</summary>
    public static Figure Thrall(int who) => Pressed[who % Pressed.Length].Value;

    public static Figure Slinger => Sling.Value;

    public static Figure Ambusher => Shadow.Value;

    public static Figure Giant => Club.Value;

    public static Figure Smith => Hammer.Value;

    public static Figure SwordGiant => GreatSword.Value;

    public static SerpentBody Serpent => Coils.Value;

    /// <summary>Gear that giants wear for their rank: the warlord's, the one-eyed's and the elder's.</summary>
    public static Body[] Regalia => Ranks.Value;

    public static Mesh ThrallShield => Planks.Value;

    public static Mesh WarDrum => Vota.Value;

    public static Figure Of(HeroClass hero) => Hero(hero).Value;

    /// <summary>Makes the bodies of the hero and his kinsmen, who already appear on the title screen.</summary>
    public static void PrepareCompany() =>
        Parallel.ForEach([Sabre, Hero(HeroClasses.Selected), .. Brothers], static figure => _ = figure.Value);

    public static void PrepareOthers()
    {
        Parallel.ForEach([.. Pressed, Club, Sling, Shadow, Hammer, GreatSword, Bow, Axe, Knives], static figure => _ = figure.Value);
        _ = (Ranks.Value, Planks.Value, Vota.Value, Coils.Value);
    }

    /// <summary>Makes the guests' meshes in advance, so that no player waits when one joins.</summary>
    public static void PrepareJoiners() => Parallel.ForEach(Coats, static coat => _ = coat.Value);

    private static Lazy<Figure> Hero(HeroClass hero) => hero switch
    {
        HeroClass.Bowman => Bow,
        HeroClass.Axeman => Axe,
        HeroClass.Abrek => Knives,
        _ => Sabre,
    };

    private static Lazy<Figure> Made(Func<Blueprint> plan, RigProfile rig) => new(() => Figure.Of(BodyBuilder.Build([plan()])[0], rig));
}
