using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>Shows what a hoard offers on up to three cards, of which the player takes one.</summary>
internal sealed class RewardPanel
{
    /// <summary>Distance between the middles of two cards side by side.</summary>
    private const float CardSpacing = 440;

    /// <summary>Scale of the cards on an upright screen, where they lie one below the other.</summary>
    private const float UprightScale = 1.5f;

    /// <summary>Scale of the header and the cards on a phone held sideways, whose texts would otherwise be 1.3 mm high.</summary>
    private const float SidewaysScale = 1.3f;

    /// <summary>
    /// Height around which they grow, near the header. They would otherwise cover half of the wave's plate and of the hero's health.
    /// </summary>
    private const float SidewaysPivot = 310;

    /// <summary>Width of the page that three cards need, before they are enlarged.</summary>
    private const float CardsWidth = 1340;

    /// <summary>Distance between the middles of two cards on an upright screen, before they are enlarged.</summary>
    private const float UprightCardSpacing = 340;

    private readonly RewardCard[] cards = new RewardCard[3];
    private readonly Box[] places = new Box[3];
    private readonly Box panel, header;
    private readonly InputHints device;
    private readonly MenuFocus focus;
    private Action<int>? choose;
    private int chosen;
    private bool marksChosen;

    public RewardPanel(Box canvas, UlmarUiSkin skin, InputHints device, MenuFocus focus)
    {
        (this.device, this.focus) = (device, focus);
        var touch = TouchControls.Enabled;
        panel = canvas.Backdrop("RewardPanel", .6f);
        var glows = panel.Group("FxGlows");
        var plate = panel.Plate("Header", PlateKind.Panel, Anchor.Middle, Anchor.Middle, default, new(1000, 112), 1.25f);
        plate.Frame(UiFactory.Edges.None);
        header = plate.Box;
        header.Label("Text", "The chest offers an upgrade — choose one", TextRole.Heading, 36, Anchor.Middle, new(0, 14), 760);
        var how = header.Label(
            "Hint", touch ? "tap a card" : "press 1, 2 or 3", TextRole.Body, 24, Anchor.Middle, new(0, -30), 300, UiFactory.MutedInk);
        panel.Add<PulseText>().Bind(how);
        if (!touch) device.SetText(how, "press 1, 2 or 3", "choose with the D-pad");
        header.Emblem("OrnamentL", Anchor.Left, new(84, 0));
        header.Emblem("OrnamentR", Anchor.Right, new(-84, 0));
        for (var i = 0; i < cards.Length; i++)
        {
            var slot = i;
            places[i] = panel.Group("Place").Place(Anchor.Middle, Anchor.Middle, default, default);
            cards[i] = new(places[i], glows, skin, i, touch ? () => choose?.Invoke(slot) : null);
            EntranceAnimation.On(cards[i].Root, 40, delay: .07f * i, seconds: .3f);
        }
        EntranceAnimation.On(panel, 0);
        panel.Owner.SetActive(false);
    }

    public bool IsOpen => choose is not null;

    /// <summary>Returns the texts of each shown card, and the room that they have.</summary>
    public IEnumerable<(Box Texts, Box Room)> Texts() =>
        cards.Where(static card => card.Root.Owner.Active).Select(static card => (card.Texts, card.Room));

    public void Offer(IReadOnlyList<RewardChoice> choices, Action<int> take)
    {
        choose = take;
        KeyboardCommandSource.MenuTakesInput(Clock.Frame);
        marksChosen = false;
        // The middle card, if there is one.
        chosen = choices.Count >= 2 ? 1 : 0;
        for (var i = 0; i < cards.Length; i++)
            if (i < choices.Count) cards[i].Show(choices[i]);
            else cards[i].Hide();
        ShowKeys();
        panel.Owner.SetActive(true);
    }

    public void Layout()
    {
        var upright = TouchControls.Enabled && panel.IsUpright();
        var sidewaysScale = TouchControls.Enabled ? Math.Clamp(panel.Size.X / CardsWidth, 1, SidewaysScale) : panel.FillHeight(SidewaysScale);
        var scale = upright ? UprightScale : sidewaysScale;
        var drop = (scale - 1) * SidewaysPivot;
        header.Position = new(0, upright ? 800 : 322 * scale - drop);
        header.Scale = new(upright ? 1 : scale);
        for (var i = 0; i < cards.Length; i++)
        {
            places[i].Position = upright
                ? new(0, -scale * UprightCardSpacing * (i - 1) - 60)
                : new(scale * CardSpacing * (i - 1), -10 * scale - drop);
            places[i].Scale = new(scale);
            cards[i].Arrange(upright, places[i].Position);
        }
    }

    public void Close()
    {
        panel.Owner.SetActive(false);
        choose = null;
    }

    public void RefreshLanguage()
    {
        foreach (var card in cards)
            if (card.Root.Owner.Active) card.StackTexts();
    }

    /// <summary>Called every frame. Moves the choice, and takes a card when its key or button is pressed.</summary>
    public void ReadKeys()
    {
        if (choose is null) return;
        KeyboardCommandSource.MenuTakesInput(Clock.Frame);
        var direction = MathF.Sign((GamepadMap.DPadPush + GamepadMap.StickPush).X);
        if (direction != 0)
        {
            var target = chosen + direction;
            if (target >= 0 && target < cards.Length && cards[target].Root.Owner.ActiveSelf) chosen = target;
            marksChosen = true;
        }
        focus.Frame(marksChosen ? cards[chosen].Root : null);
        ShowKeys();
        for (var i = 0; i < cards.Length; i++)
        {
            cards[i].Root.Scale = new(marksChosen && i == chosen ? 1.06f : 1);
            if (!IsTaken(i)) continue;
            choose(i);
            return;
        }
    }

    /// <summary>Whether the player takes this card. A pad's buttons also strike, so they count only when he has seen the cards.</summary>
    private bool IsTaken(int card) =>
        Input.Down(Key.Digit1 + card) || Input.Down(Key.Keypad1 + card)
        || !NewPage.IsUnseen
        && (card == 0 && Input.Down(GamepadMap.X) || card == 2 && Input.Down(GamepadMap.B)
            || card == chosen && (Input.Down(GamepadMap.A) || marksChosen && Input.Down(Key.Return)));

    /// <summary>Shows the pad's button on each card: A takes the card in focus, X the first one and B the last.</summary>
    private void ShowKeys()
    {
        for (var i = 0; i < cards.Length; i++)
        {
            var button = i switch { 0 => "Ⓧ", 2 => "Ⓑ", _ => "" };
            cards[i].ShowKey(device.IsPad, i == chosen ? "Ⓐ" : button);
        }
    }
}
