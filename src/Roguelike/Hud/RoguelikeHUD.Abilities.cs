using Content.Skin.Pieces;

namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
    private const float AbilitySpacing = 136, DrawnWidth = 728, PadBarScale = .65f;

    private readonly AbilitySlotView[] abilitySlots = new AbilitySlotView[AbilityBar.SlotCount];
    private TouchControls? touch;
    private Image abilityBar = null!;
    private FadeGroup abilityBarGroup = null!;
    private int barShown = -1;
    private bool padKeys;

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
        var bar = game.Hero != null ? game.Hero.Abilities : null;
        // A client's hero has his abilities on the host.
        var far = RoguelikeNetworkManager.IsRemoteClient && game.Hero != null ? game.Hero.Get<HeroNetwork>() : null;
        var sixth = far != null ? !string.IsNullOrEmpty(far.Slot(5).Name) : bar != null && bar.Capacity > 5;
        ShowAbilitySockets(sixth ? 6 : 5);
        var pad = GamepadMap.ActiveThisFrame || padKeys && !Input.AnyDown && Input.Axis("Mouse X") == 0;
        if (pad != padKeys)
        {
            padKeys = pad;
            for (var i = 0; i < abilitySlots.Length; i++) abilitySlots[i].SetKey(pad ? AbilityBar.PadKeys[i] : KeyCaps.Of(AbilityBar.SlotKeys[i]));
        }
        if (touch != null) ShowTouchSlots(bar);
        var any = false;
        for (var i = 0; i < abilitySlots.Length; i++)
        {
            if (far != null && far.Slot(i) is var slot) abilitySlots[i].Show(slot.Name, slot.Level, far.ReadyIn(slot), slot.Cooldown);
            else abilitySlots[i].Show(bar != null ? bar.Get(i) : null);
            any |= abilitySlots[i].Filled;
        }
        abilityBarGroup.Alpha = any ? 1 : .5f;
        // Through an empty bar one sees the fight.
        abilityBar.Colour = Colour.White.Faded(any ? 1 : .3f);
    }

    /// <summary>On glass the buttons show the abilities; the bar comes with a pad.</summary>
    private void ShowTouchSlots(AbilityBar? bar)
    {
        if (abilityBar.Owner.ActiveSelf != touch!.Hidden) abilityBar.Owner.SetActive(touch.Hidden);
        for (var i = 0; i < touch.AbilitySlots.Length; i++) touch.AbilitySlots[i].Show(bar != null ? bar.Get(i) : null);
    }
}
