using Content.Bodies;
using Content.Bodies.Serpent;
using Content.Bodies.Tools;

namespace Roguelike.Scenes;

/// <summary>The bodies of all characters, each made once: those on the title screen while it loads, the others as soon as it is shown.</summary>
public static class BodyMeshes
{
    /// <summary>Factor by which templates enlarge giants, whose meshes are only as tall as a man.</summary>
    public const float GiantScale = 2.1f;

    private static readonly List<Lazy<AnimatedBody>> All = [];

    private static readonly Lazy<AnimatedBody>
        SlingerBody = BuildLater(static () => Roster.Slinger(), AnimationRigs.Slinger),
        AmbusherBody = BuildLater(static () => Roster.Ambusher(), AnimationRigs.Thrall),
        GiantBody = BuildLater(static () => Roster.StoneGiant(size: 1 / GiantScale), AnimationRigs.Giant),
        SmithBody = BuildLater(static () => Roster.ForgeSmith(size: 1.05f / GiantScale), AnimationRigs.Pkharmat),
        SwordGiantBody = BuildLater(static () => Roster.SwordGiant(size: 1), AnimationRigs.Seska);

    /// <summary>Bodies of the heroes, by class.</summary>
    private static readonly Lazy<AnimatedBody>[] HeroBodies =
        [.. Enum.GetValues<HeroClass>().Select(HeroClasses.Of).Select(static traits => BuildLater(traits.Body, traits.Rig))];

    private static readonly Lazy<AnimatedBody>[]
        KinsmanBodies = [.. Enumerable.Range(0, 3).Select(static who => BuildLater(() => Roster.Kinsman(who), AnimationRigs.Kinsman))],
        ThrallBodies = [.. Enumerable.Range(0, 3).Select(static who => BuildLater(() => Roster.Thrall(who), AnimationRigs.Thrall))];

    /// <summary>Dyes of guests' coats, by their colours from 1.</summary>
    private static readonly Vector3[] GuestDyes = [Dyes.Ochre, Dyes.Hex(0x7a1f33), Dyes.Hex(0x4a5163)];

    /// <summary>Meshes of the heroes in these coats, by class; none for a class that has only one.</summary>
    private static readonly Lazy<Mesh>[][] GuestMeshes = [.. Enum.GetValues<HeroClass>().Select(HeroClasses.Of).Select(static traits =>
        traits.DyedBody is { } body
            ? GuestDyes.Select(dye => new Lazy<Mesh>(() => DiskCache.Get(() => BodyBuilder.Build([body(dye)])[0].Skin))).ToArray()
            : [])];

    private static readonly Lazy<SerpentBody> SerpentMeshes = new(static () => DiskCache.Get(SerpentBuilder.Build));

    private static readonly Lazy<Body[]> RankGear = new(static () => DiskCache.Get(static () =>
        BodyBuilder.Build([Roster.Warlord(1 / GiantScale), Roster.OneEyed(1 / GiantScale), Roster.Elder(1 / GiantScale)])));

    private static readonly Lazy<Mesh>
        ShieldMesh = new(static () => DiskCache.Get(static () => BodyBuilder.MakeTool(Shields.Planks()))),
        DrumMesh = new(static () => DiskCache.Get(static () => BodyBuilder.MakeTool(Drums.Vota())));

    /// <summary>Returns the body of one of three kinsmen, dressed in ochre, burgundy or charcoal.</summary>
    public static AnimatedBody Kinsman(int who) => KinsmanBodies[who].Value;

    /// <summary>Returns a hero's mesh in the coat of a guest's colour, or null if he keeps the one that he has.</summary>
    public static Mesh? GuestMesh(HeroClass hero, int colour) => GuestMeshes[(int)hero].ElementAtOrDefault(colour - 1)?.Value;

    /// <summary>Returns the body of one of three thralls, each worn down in another way.</summary>
    public static AnimatedBody Thrall(int who) => ThrallBodies[who].Value;

    public static AnimatedBody Slinger => SlingerBody.Value;

    public static AnimatedBody Ambusher => AmbusherBody.Value;

    public static AnimatedBody Giant => GiantBody.Value;

    public static AnimatedBody Smith => SmithBody.Value;

    public static AnimatedBody SwordGiant => SwordGiantBody.Value;

    public static SerpentBody Serpent => SerpentMeshes.Value;

    /// <summary>Gear that giants wear for their rank: the warlord's, the one-eyed's and the elder's.</summary>
    public static Body[] Regalia => RankGear.Value;

    public static Mesh ThrallShield => ShieldMesh.Value;

    public static Mesh WarDrum => DrumMesh.Value;

    public static AnimatedBody Of(HeroClass hero) => HeroBodies[(int)hero].Value;

    /// <summary>Makes the bodies of the hero and his kinsmen, who already appear on the title screen.</summary>
    public static void PrepareHeroAndKin() =>
        AllCores.ForEach([HeroBodies[0], HeroBodies[(int)HeroClasses.Selected], .. KinsmanBodies], static figure => _ = figure.Value);

    public static void PrepareOthers()
    {
        AllCores.ForEach(All, static figure => _ = figure.Value);
        _ = (RankGear.Value, ShieldMesh.Value, DrumMesh.Value, SerpentMeshes.Value);
    }

    /// <summary>Makes the guests' meshes in advance, so that no player waits when one joins.</summary>
    public static void PrepareGuests() => AllCores.ForEach(GuestMeshes.SelectMany(static coats => coats), static coat => _ = coat.Value);

    private static Lazy<AnimatedBody> BuildLater(Func<Blueprint> plan, RigProfile rig)
    {
        Lazy<AnimatedBody> figure = new(() => AnimatedBody.Of(plan, rig));
        All.Add(figure);
        return figure;
    }
}
