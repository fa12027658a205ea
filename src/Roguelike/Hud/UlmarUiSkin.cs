using Content.InterfaceArt;
using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>Pictures for the roguelike's own views, by their purpose.</summary>
public sealed class UlmarUiSkin(StoneBronze skin)
{
    private readonly Dictionary<string, Sprite> abilitySigns =
        AbilitySigns.Names.Zip(skin.Row("abilityIcons")).ToDictionary(static pair => pair.First, static pair => pair.Second);

    public Sprite? Logo { get; } = skin.Sprite("logo");

    public Sprite? SlotSocket { get; } = skin.Sprite("slotSocket");

    public Sprite? SlotReady { get; } = skin.Sprite("slotReady");

    public Sprite? Gem { get; } = skin.Sprite("gem");

    public Sprite? BarFill { get; } = skin.Sprite("barFill");

    public Sprite? Vignette { get; } = skin.Sprite("vignette");

    public Sprite? Veil { get; } = skin.Sprite("veil");

    public Sprite? GlowSoft { get; } = skin.Sprite("glowSoft");

    public Sprite? Disc { get; } = skin.Sprite("disc");

    public Sprite[] RouteIcons { get; } = skin.Row("routeIcons");

    public Sprite? RouteMountains { get; } = skin.Sprite("routeMountains");

    public Sprite? RouteRing { get; } = skin.Sprite("routeRing");

    public Sprite? RouteBossFrame { get; } = skin.Sprite("routeBossFrame");

    /// <summary>Pictures of the home village's buildings, in their order.</summary>
    public Sprite[] AulIcons { get; } = skin.Row("aulIcons");

    public Sprite[] TouchIcons { get; } = skin.Row("touchIcons");

    /// <param name="ability">English name of the ability.</param>
    public Sprite? AbilitySign(string ability) => abilitySigns.GetValueOrDefault(ability);

    public Sprite? BoonSign(BoonDefinition boon) => skin.Sprite(BoonPictures.Of(boon));
}
