using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>The hero's abilities in a row. On a touch screen its buttons show them, and the row only appears with a gamepad.</summary>
internal sealed class AbilityBarView
{
    /// <summary>Distance between the middles of two slots.</summary>
    private const float Spacing = 136;

    /// <summary>Width of the bar on the screen, to which it is scaled with any number of slots.</summary>
    private const float DrawnWidth = 728;

    /// <summary>Scale of the bar on a touch screen, where it appears with a gamepad.</summary>
    private const float PadScale = .65f;

    private readonly AbilitySlotView[] slots = new AbilitySlotView[AbilityBar.SlotCount];
    private readonly InputHints device;
    private readonly Image plate;
    private readonly Box ornaments;
    private readonly FadeGroup group;
    private readonly float scale;
    private int shown = -1;

    public AbilityBarView(Box hud, UlmarUiSkin skin, InputHints device, bool touch)
    {
        (this.device, scale) = (device, touch ? PadScale : 1);
        plate = hud.Plate("AbilityBar", PlateKind.Card, Anchor.Bottom, Anchor.Bottom, new(0, 16), new(Width(AbilityBar.SlotCount), 200), 1.25f);
        ornaments = plate.Frame(UiFactory.Edges.None);
        group = plate.Add<FadeGroup>();
        for (var i = 0; i < slots.Length; i++)
        {
            slots[i] = AbilitySlotView.Create(skin, plate.Box, AbilityBar.SlotKeys[i]);
            slots[i].Get<Box>()!.Place(Anchor.Bottom, Anchor.Middle, default, new(AbilitySlotView.SocketSize));
        }
        ShowSlots(AbilityBar.BaseSlots);
        device.Changed += NameKeys;
    }

    public Box Box => plate.Box;

    public int SlotCount => slots.Length;

    public bool Showing => plate.Owner.ActiveSelf;

    /// <summary>Width that the bar takes on the screen, and the height up to which it reaches.</summary>
    public Vector2 Taken => new(Box.ExtraSize.X * Box.Scale.X, Box.Position.Y + scale * Box.ExtraSize.Y);

    private static float Width(int sockets) => Spacing * (sockets - 1) + 184;

    /// <summary>Called in every frame.</summary>
    /// <param name="touchSlots">Buttons of a touch screen that show the abilities in place of the bar, or null.</param>
    public void Refresh(PlayerController? hero, AbilitySlotView[]? touchSlots)
    {
        ShowSlots(hero != null ? hero.AbilitySlots : AbilityBar.BaseSlots);
        // The abilities of a guest's hero are on the host.
        var remoteHero = RoguelikeNetworkManager.IsRemoteClient && hero != null ? hero.Get<HeroNetwork>() : null;
        var any = false;
        var views = touchSlots ?? slots;
        for (var i = 0; i < views.Length; i++)
        {
            if (remoteHero != null)
            {
                var slot = remoteHero.Slot(i);
                views[i].Show(slot.Name, slot.Level, remoteHero.ReadyIn(slot), slot.Cooldown);
            }
            else views[i].Show(hero != null ? hero.Abilities.OrNull()?.Get(i) : null);
            any |= views[i].Filled;
        }
        group.Alpha = any ? 1 : .5f;
        // An empty bar has no background, so that the fight can be seen through it.
        plate.Colour = MenuParts.FightTint.Faded(any ? .4f : 0);
        ornaments.Owner.SetActive(any);
    }

    /// <summary>Shows the given number of slots. The bar is equally wide with five and with six.</summary>
    private void ShowSlots(int count)
    {
        if (count == shown) return;
        shown = count;
        Box.ExtraSize = Box.ExtraSize with { X = Width(count) };
        Box.Scale = new(scale * DrawnWidth / Width(count));
        for (var i = 0; i < slots.Length; i++)
        {
            slots[i].Owner.SetActive(i < count);
            slots[i].Get<Box>()!.Position = new((i - (count - 1) / 2f) * Spacing, 132);
        }
    }

    private void NameKeys()
    {
        for (var i = 0; i < slots.Length; i++) slots[i].SetKey(device.AbilityKey(i));
    }
}
