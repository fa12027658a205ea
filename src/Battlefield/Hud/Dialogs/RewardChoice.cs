using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>Lets the player choose one of several rewards.</summary>
public sealed class RewardChoice
{
    /// <summary>In landscape the whole panel is enlarged by this factor, so that its text can be read.</summary>
    private const float LandscapeScale = 1.4f;

    private static readonly Vector2 LandscapeSize = new(1580, 560);

    private readonly Box safeArea, panel, options;
    private readonly Label heading, prompt;
    private readonly Image close;
    private readonly List<RewardCard> cards = [];
    private Button? selectedBefore;

    public RewardChoice(Box page)
    {
        Box = Scrim.Over(page, "Reward Modal Scrim");
        safeArea = Box.Group("Safe Area");
        panel = safeArea.Plate("Rewards", PlateKind.ModalPanel).Box;
        heading = Line("Reward Heading", "CHOOSE A REWARD", TextRole.Heading, 40, StoneBronzeUiTheme.Bronze, new(48, -82), new(-118, -24));
        prompt = Line("Reward Prompt", "", TextRole.Body, 24, StoneBronzeUiTheme.MutedInk, new(76, -152), new(-118, -100));
        options = panel.Group("Options");
        close = panel.Plate("Close", PlateKind.Bronze, 2);
        StoneBronzeUiTheme.ApplyCloseButton(close.Tappable(Close));
        close.EdgeScale = 2;
        // Keys begin at the button that appeared first. As the page stays hidden until it has its cards, that is a reward.
        Box.Owner.SetActive(false);

        Label Line(string name, string text, TextRole voice, float size, Colour colour, Vector2 low, Vector2 high)
        {
            var label = panel.Label(name, text, voice, size, colour, TextAlignment.Left);
            label.Box.Fill(low, -high).Span(Anchor.TopLeft, Vector2.One);
            return label.OneLine(MathF.Max(18, size - 10));
        }
    }

    /// <summary>Raised when the page closes, whether or not a reward was chosen.</summary>
    public event Action? Closed;

    public Box Box { get; }

    public bool IsOpen => Box.Owner.Active;

    public void Show(IReadOnlyList<string> texts, Action<int>? chosen = null)
    {
        foreach (var card in cards) card.Box.Owner.Destroy();
        cards.Clear();
        for (var i = 0; i < texts.Count; i++)
        {
            var index = i;
            RewardCard card = new(options, i, texts[i]);
            card.Press.Clicked += () =>
            {
                chosen?.Invoke(index);
                Close();
            };
            cards.Add(card);
        }
        LocalizedText.Set(prompt, $"Choose 1 of {texts.Count} — tap a card to apply");
        // From a card behind the page, keys would pass over the first reward.
        if (!IsOpen) (selectedBefore, Focus.Selected) = (Focus.Selected, null);
        Box.Owner.SetActive(true);
    }

    public void Lay(bool portrait)
    {
        var safe = Screen.SafeArea;
        safeArea.Span(new Vector2(safe.X, safe.Y) / Screen.Size, new Vector2(safe.X + safe.Z, safe.Y + safe.W) / Screen.Size);
        var page = safeArea.Size;
        heading.Owner.SetActive(portrait);
        prompt.Owner.SetActive(portrait);
        var size = portrait ? new Vector2(page.X, MathF.Min(1300, page.Y - 24)) : LandscapeSize;
        panel.Place(Anchor.Middle, Anchor.Middle, default, size);
        panel.Scale = new(portrait ? 1 : MathF.Min(LandscapeScale, .94f * page.X / LandscapeSize.X));
        close.Box.Place(Vector2.One, Anchor.Middle, portrait ? new(-52, -52) : new(2, 2), new(portrait ? 72 : 84));
        options.Fill(portrait ? new(34, 46) : new(44), portrait ? new(34, 174) : new(44));
        var optionsSize = options.Size;
        for (var i = 0; i < cards.Count; i++)
        {
            var (box, count) = (cards[i].Box, cards.Count);
            if (portrait)
            {
                var height = MathF.Max(1, (optionsSize.Y - 36 - (count - 1) * 18) / count);
                box.Row(18 + (height + 18) * i, height, left: 18, right: 18);
            }
            else
            {
                const float gap = 20;
                var width = (optionsSize.X - gap * (count - 1)) / count;
                box.Place(Anchor.Left, Anchor.Left, new(i * (width + gap), 0), new(width, optionsSize.Y));
            }
            cards[i].Lay(!portrait);
            EntranceAnimation.On(box, rise: 36, delay: .07f * i);
        }
    }

    public void Close()
    {
        if (!IsOpen) return;
        Box.Owner.SetActive(false);
        Focus.Selected = selectedBefore;
        // The second of two quick presses on a reward would buy what was selected before.
        NewPage.Open(isKnown: true);
        Closed?.Invoke();
    }
}
