/*
 * Shows up to three upgrade cards and reports the chosen one. BuildRewardPanel makes the cards
 * once, and HandleChoicesOffered fills them again for each offer and keeps the callback.
 * ReadRewardKeys needs that callback, so it may run only while an offer is open; taps use it too.
 * HandleChoicesResolved hides the panel and drops the callback. The number keys pick directly,
 * while stick and D-pad move a focus that stays unmarked until first used.
 */
using Content.Skin.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
    private const int Cards = 3;

    private readonly RewardCard[] rewardCards = new RewardCard[Cards];
    private Box rewardPanel = null!;
    /// <summary>
    /// Receives the index of the chosen card. Null when no offer is open.
    /// </summary>
    private Action<int>? rewardChoose;
    private int rewardFocus = 1;
    /// <summary>
    /// Set by the first sideways step, so players who use number keys or the mouse see no marked
    /// card.
    /// </summary>
    private bool rewardFocusShown;
    private MenuAxisStep rewardStep;

    /// <summary>The texts of the shown cards and the room they have.</summary>
    internal IEnumerable<(Box Block, Box Field)> CardTextBlocks() =>
        rewardCards.Where(static card => card.Root.Owner.Active).Select(static card => (card.Block, card.Field));

    /// <summary>
    /// Measures the text at its present width, places it at the given depth and returns the depth
    /// of its lower edge, where the next piece continues.
    /// </summary>
    private static float Stack(Label text, float depth)
    {
        var height = text.PreferredAt(text.Box.Extra.X).Y;
        (text.Box.Position, text.Box.Extra) = (new(0, -depth), text.Box.Extra with { Y = height });
        return depth + height;
    }

    /// <summary>
    /// Lays out the text from top to bottom and gives the block the total height. A title 40 high
    /// puts the divider at 58 and the description at 76. If that is 60 high the block ends at 136,
    /// or with a cost 20 high, which starts at 150, at 170.
    /// </summary>
    private static void StackCardText(RewardCard card)
    {
        var depth = Stack(card.Title, 0);
        UiFactory.FitRule(card.Divider, card.Title, 140, 240);
        depth += 6;
        card.Divider.Position = new(0, -(depth + 12));
        depth = Stack(card.Description, depth + 30);
        if (card.Cost.Owner.ActiveSelf) depth = Stack(card.Cost, depth + 14);
        card.Block.Extra = card.Block.Extra with { Y = depth };
    }

    private void BuildRewardPanel(Box parent)
    {
        rewardPanel = MenuBackdrop(parent, "RewardPanel", .6f);
        var glows = rewardPanel.Group("FxGlows");
        var header = rewardPanel.Plate("Header", Surface.Panel, Centre, Centre, new(0, 322), new(1000, 112), 1.25f);
        header.Frame(UiFactory.Edges.None);
        header.Box.Label("Text", "The chest offers an upgrade — choose one", TextRole.Heading, 36, Centre, new(0, 14), 760);
        var how = header.Box.Label(
            "Hint", Touch ? "tap a card" : "press 1, 2 or 3", TextRole.Body, 24, Centre, new(0, -30), 300, UiFactory.MutedInk);
        rewardPanel.Add<PulseText>().Bind(how);
        // Registered for RefreshKeys, which swaps the wording when the player takes up a pad.
        if (!Touch) hintsByDevice.Add((how, "press 1, 2 or 3", "choose with the D-pad"));
        header.Box.Emblem("OrnamentL", LeftMiddle, new(84, 0));
        header.Box.Emblem("OrnamentR", RightMiddle, new(-84, 0));
        for (var i = 0; i < Cards; i++)
        {
            // The cards stand at -440, 0 and 440. At a width of 380 that leaves 60 between them.
            Vector2 at = new((i - 1) * 440, -10);
            var glow = glows.Sprite("FxGlow", skin.GlowSoft, Centre, at, new(1200, 1500));
            rewardCards[i] = BuildCard(rewardPanel, i, at, glow);
            Entrance.On(rewardCards[i].Root, 40, delay: .07f * i, seconds: .3f);
        }
        Entrance.On(rewardPanel, 0);
        rewardPanel.Owner.SetActive(false);
    }

    private RewardCard BuildCard(Box parent, int slot, Vector2 at, Image glow)
    {
        var plate = parent.Plate($"Option{slot + 1}", Surface.Card, Centre, Centre, at, new(380, 520));
        plate.Frame(UiFactory.Edges.All);
        var ribbon = plate.Box.Plate("Ribbon", Surface.Note, Top, Centre, new(0, -55), new(210, 42), 3);
        var rarity = ribbon.Box.Label("Rarity", "", TextRole.Caption, 18, UiFactory.Chalk);
        rarity.Style = rarity.Style with { Wraps = false };
        rarity.Box.Fill(new(0, 1), default);
        // The field is the fixed room for text. The block is centred in it and takes the height of
        // its contents, so short texts sit in the middle.
        var field = new SceneObject("Field", plate.Transform).Add<Box>().Place(TopLeft, TopLeft, new(30, -84), new(320, 346));
        var block = new SceneObject("Block", field.Transform).Add<Box>().Place(Centre, Centre, default, new(320, 100));
        // On touch there are no caps, and Key and Button stay null. NameCards reads both and is
        // therefore called on other devices only.
        var button = Touch ? default : plate.Box.KeyCap("A", Bottom, -24, 58, 48, onPad: true);
        RewardCard card = new()
        {
            Plate = plate, Field = field, Block = block, Glow = glow, Ribbon = ribbon, Rarity = rarity,
            Title = CardText("Title", TextRole.Heading, 30, 290, UiFactory.Ink), Divider = block.Rule("Divider", Top, default, 220),
            Description = CardText("Description", TextRole.Body, 22, 286, UiFactory.Ink),
            Cost = CardText("Cost", TextRole.Body, 21, 286, UiFactory.Blood),
            Key = Touch ? null : plate.Box.KeyCap($"{slot + 1}", Bottom, -24, 58, 48).Cap, Button = button.Letter,
        };
        // The callback is read at the tap, not when the card is built, so one card serves all
        // later offers.
        if (Touch) plate.Tappable(() => rewardChoose?.Invoke(slot));
        return card;

        Label CardText(string name, TextRole role, float size, float width, Colour colour)
        {
            var text = block.Label(name, "", role, size, colour, TextAlignment.Top);
            text.Box.Place(Top, Top, default, new(width, size));
            return text;
        }
    }

    private void HandleChoicesOffered(IReadOnlyList<RewardChoice> choices, Action<int> choose)
    {
        // Nothing to choose from is nothing to show.
        if (choices.Count == 0)
        {
            HandleChoicesResolved();
            return;
        }
        rewardChoose = choose;
        KeyboardCommandSource.MenuTakesInput(Clock.Frame);
        if (banner != null) banner.Hide();
        (rewardFocusShown, rewardFocus) = (false, choices.Count >= 2 ? 1 : 0);
        // The cards are reused, so scale and glow of the last offer are cleared first. Two choices
        // show cards 0 and 1 with the focus on 1; a single choice has the focus on 0.
        for (var i = 0; i < Cards; i++)
        {
            var card = rewardCards[i];
            card.Root.Scale = Vector2.One;
            card.Glow.Owner.SetActive(false);
            card.Root.Owner.SetActive(i < choices.Count);
            if (i < choices.Count) DressCard(card, choices[i]);
        }
        if (!Touch) NameCards();
        rewardPanel.Owner.SetActive(true);
    }

    private void HandleChoicesResolved()
    {
        rewardPanel.Owner.SetActive(false);
        rewardChoose = null;
    }

    private void DressCard(RewardCard card, in RewardChoice choice)
    {
        var style = RarityInfo.Of(choice.Rarity);
        // A pulse may remain from an earlier offer. It is released before the ribbon gets its new
        // colour, and bound again below if this rarity shimmers.
        var pulse = card.Ribbon.Get<RarityPulse>();
        if (pulse != null) pulse.Release();
        card.Ribbon.Colour = style.Accent;
        card.Ribbon.Box.Extra = new(style.RibbonWidth, 42);
        LocalizedText.Set(card.Rarity, style.Label);
        card.Rarity.Style = card.Rarity.Style with { Size = style.LabelSize };
        LocalizedText.Set(card.Title, choice.Label);
        card.Title.Colour = style.Accent;
        LocalizedText.Set(card.Description, choice.Description);
        LocalizedText.Set(card.Cost, choice.Cost);
        // Must come before StackCardText, which leaves room for the cost only if its label is
        // active. The texts must be set by then too, as they are measured.
        card.Cost.Owner.SetActive(choice.Cost.Length > 0);
        StackCardText(card);
        card.Glow.Owner.SetActive(style.Shimmer);
        card.Glow.Colour = Colour.Mix(style.Accent, UiFactory.Chalk, .35f) with { A = .8f };
        if (style.Shimmer) (pulse != null ? pulse : card.Ribbon.Add<RarityPulse>()).Bind(card.Ribbon, style.Accent);
    }

    private void ReadRewardKeys()
    {
        KeyboardCommandSource.MenuTakesInput(Clock.Frame);
        var stick = GamepadMap.DPad;
        // The stick and the movement keys count when the D-pad is at rest.
        if (stick.LengthSquared() < 1e-10f) stick = new(Input.Axis("Horizontal"), Input.Axis("Vertical"));
        var step = (int)rewardStep.Step(stick).X;
        if (step != 0)
        {
            var target = rewardFocus + step;
            // A step past the end or onto a hidden card leaves the focus where it is, without
            // wrapping round. It still makes the focus visible.
            if (target is >= 0 and < Cards && rewardCards[target].Root.Owner.ActiveSelf) rewardFocus = target;
            rewardFocusShown = true;
        }
        Frame(rewardFocusShown ? rewardCards[rewardFocus].Root : null);
        if (!Touch) NameCards();
        for (var i = 0; i < Cards; i++)
        {
            rewardCards[i].Root.Scale = new(rewardFocusShown && i == rewardFocus ? 1.06f : 1);
            // X takes the first card, B the third and A the one in focus, even if the focus is not
            // marked yet.
            var pressed = Input.Down(Key.Digit1 + i) || Input.Down(Key.Keypad1 + i) || i == 0 && Input.Down(GamepadMap.X)
                || i == 2 && Input.Down(GamepadMap.B) || i == rewardFocus && Input.Down(GamepadMap.A);
            if (!pressed) continue;
            rewardChoose!(i);
            // One choice per call. Choosing can resolve the offer and clear the callback, so the
            // loop must not go on.
            return;
        }
    }

    /// <summary>The first and the last card have their own buttons on a pad; the one in focus takes the usual one.</summary>
    private void NameCards()
    {
        for (var i = 0; i < Cards; i++)
        {
            // The focus is tested first, so "A" replaces a card's own letter. Focus 1 gives X, A,
            // B; focus 2 gives X, nothing, A.
            var button = i == rewardFocus ? "A" : i == 0 ? "X" : i == 2 ? "B" : "";
            rewardCards[i].Key!.Owner.SetActive(!padKeys);
            rewardCards[i].Button!.Text = button;
            // The letter's parent is switched, so the whole cap disappears when the card has no
            // button to name.
            rewardCards[i].Button!.Transform.Parent!.Owner.SetActive(padKeys && button.Length > 0);
        }
    }

    /// <summary>The boons of a run in one line.</summary>
    private string BoonSummary()
    {
        // Claimed boons in the inventory come first. If there are none, those acquired by the
        // bound hero are used, and without a hero the list is empty.
        IReadOnlyList<string> boons = Inventory().OrNull() is { Claimed.Count: > 0 } inventory
            ? inventory.Summarize()
            : boundHero != null ? boundHero.Stats!.Acquired : [];
        if (boons.Count == 0) return UiLocalization.Text("No upgrades claimed");
        var first = string.Join(", ", boons.Take(4).Select(UiLocalization.Text));
        // Names four at most. Six boons read as the first four "and 2 more".
        return boons.Count > 4 ? UiLocalization.Text($"{first} and {boons.Count - 4} more") : first;
    }
}
