using Content.Skin.Pieces;

namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
    private const float AbilitySpacing = 136, DrawnWidth = 728, PadBarScale = .65f, EdgeBelowMap = 32;

    private readonly AbilitySlotView[] abilitySlots = new AbilitySlotView[AbilityBar.SlotCount];
    private TouchControls? touch;
    private Image abilityBar = null!;
    private FadeGroup abilityBarGroup = null!;
    private int barShown = -1;

    public int AbilitySocketCount => abilitySlots.Length;

    private static float BarWidth(int sockets) => AbilitySpacing * (sockets - 1) + 184;

    private void BuildAbilityBar(Box hud)
    {
        abilityBar = hud.Plate(
            "AbilityBar", Surface.Card, Bottom, Bottom, new(0, 16), new(BarWidth(AbilityBar.SlotCount), 200), 1.25f);
        abilityBar.Frame(UiFactory.Edges.None);
        abilityBarGroup = abilityBar.Add<FadeGroup>();
        for (var i = 0; i < abilitySlots.Length; i++)
        {
            abilitySlots[i] = AbilitySlotView.Create(skin, abilityBar.Box, AbilityBar.SlotKeys[i]);
            abilitySlots[i].Get<Box>()!.Place(Bottom, Centre, default, new(AbilitySlotView.SocketSize));
        }
        ShowAbilitySockets(5);
    }

    /// <summary>The bar is drawn equally wide whether it has five sockets or six.</summary>
    private void ShowAbilitySockets(int shown)
    {
        if (shown == barShown) return;
        barShown = shown;
        abilityBar.Box.Extra = abilityBar.Box.Extra with { X = BarWidth(shown) };
        abilityBar.Box.Scale = new((Touch ? PadBarScale : 1) * DrawnWidth / BarWidth(shown));
        for (var i = 0; i < abilitySlots.Length; i++)
        {
            abilitySlots[i].Owner.SetActive(i < shown);
            abilitySlots[i].Get<Box>()!.Position = new((i - (shown - 1) / 2f) * AbilitySpacing, 132);
        }
    }

    private void RefreshAbilityBar()
    {
        var hero = game.Hero;
        ShowAbilitySockets(hero != null ? hero.AbilitySlots : AbilityBar.BaseSlots);
        var onGlass = touch != null && !touch.Hidden;
        if (touch != null && abilityBar.Owner.ActiveSelf == onGlass) StandBarBelowMap(!onGlass);
        // A client's hero has his abilities on the host.
        var far = RoguelikeNetworkManager.IsRemoteClient && hero != null ? hero.Get<HeroNetwork>() : null;
        var any = false;
        var views = onGlass ? touch!.AbilitySlots : abilitySlots;
        for (var i = 0; i < views.Length; i++)
        {
            if (far != null && far.Slot(i) is var slot) views[i].Show(slot.Name, slot.Level, far.ReadyIn(slot), slot.Cooldown);
            else views[i].Show(hero != null ? hero.Abilities.OrNull()?.Get(i) : null);
            any |= views[i].Filled;
        }
        abilityBarGroup.Alpha = any ? 1 : .5f;
        // Through an empty bar one sees the fight.
        abilityBar.Colour = Colour.White.Faded(any ? 1 : .3f);
    }

    /// <summary>On glass the buttons show the abilities. The bar comes with a pad, and the map makes room for it.</summary>
    private void StandBarBelowMap(bool shown)
    {
        abilityBar.Owner.SetActive(shown);
        var bar = abilityBar.Box;
        routeMap.StandOn(shown ? bar.Position.Y + PadBarScale * bar.Extra.Y + 16 : EdgeBelowMap);
    }
}
