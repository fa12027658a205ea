using Content.InterfaceArt.Pieces;

namespace Battlefield.Campaign;

/// <summary>A button with the current language's code, which opens a list of all languages in their own names.</summary>
public sealed class LanguageSelector : Component
{
    private readonly Button[] choices = new Button[UiLanguages.All.Count];
    private Box choicesPage = null!, menu = null!;
    private Label caption = null!;

    public Button Toggle { get; private set; } = null!;

    /// <summary>Whether the list of languages is open.</summary>
    public bool IsOpen => choicesPage.Owner.ActiveSelf;

    public static LanguageSelector Build(Box canvas)
    {
        var selector = canvas.Group("Language Selector").Add<LanguageSelector>();
        selector.Make(selector.Get<Box>()!);
        return selector;
    }

    public void ToggleChoices()
    {
        choicesPage.Owner.SetActive(!IsOpen);
        if (IsOpen) PlaceChoices();
    }

    protected override void OnLateUpdate()
    {
        if (IsOpen) PlaceChoices();
    }

    protected override void OnDestroy() => UiLocalization.Changed -= Refresh;

    private void Make(Box canvas)
    {
        Toggle = canvas.Button("Language Toggle", "Language Toggle", PlateKind.Card, 13);
        caption = Toggle.Owner.GetInChildren<Label>()!;
        caption.Colour = StoneBronzeUiTheme.ActionInk;
        var behind = canvas.Image("Language Choices", null, Colour.Clear);
        behind.TakesPointers = true;
        var closer = behind.Add<Button>();
        // It fills the screen, and Escape does the same for keys.
        closer.TakesFocus = false;
        closer.Clicked += Close;
        Toggle.Clicked += () =>
        {
            ToggleChoices();
            // The second of two quick presses lands here, and would close the list again.
            closer.ChangeMeaning();
        };
        choicesPage = behind.Box.Fill();
        menu = choicesPage.Group("Menu");
        for (var i = 0; i < choices.Length; i++)
        {
            var language = (UiLanguage)i;
            choices[i] = menu.Button(CodeOf(language), CodeOf(language), PlateKind.Card, 15);
            choices[i].Clicked += () =>
            {
                UiLocalization.Select(language);
                Close();
            };
        }
        choicesPage.Owner.SetActive(false);
        UiLocalization.Changed += Refresh;
        Refresh();
    }

    /// <summary>Closes the list after a press on it. The second of two quick presses then opens no village behind it.</summary>
    private void Close()
    {
        choicesPage.Owner.SetActive(false);
        NewPage.Open(isKnown: true);
    }

    private static string CodeOf(UiLanguage language) => language.Code().ToUpperInvariant();

    private void Refresh()
    {
        LocalizedText.SetLiteral(caption, $"<b>{CodeOf(UiLocalization.Language)}</b> <size=70%>▼</size>");
        for (var i = 0; i < choices.Length; i++)
        {
            var language = (UiLanguage)i;
            var chosen = language == UiLocalization.Language;
            var name = chosen ? $"<b>{language.NativeName()}</b>" : language.NativeName();
            var label = choices[i].Owner.GetInChildren<Label>(includeInactive: true)!;
            LocalizedText.SetLiteral(label, name);
            choices[i].Dress(chosen ? PlateKind.Primary : PlateKind.Card, 2.2f);
            label.Colour = chosen ? StoneBronzeUiTheme.ActionLight : StoneBronzeUiTheme.ActionInk;
        }
    }

    private void PlaceChoices()
    {
        var toggle = Toggle.Get<Box>()!;
        var (height, style) = (toggle.Size.Y, caption.Style);
        var gap = height / 12;
        Vector2 size = new(4 * height, (height + gap) * choices.Length);
        menu.Place(new(.5f, 1), new(.5f, 1), default, size);
        var (toggleLow, toggleHigh) = toggle.OnScreen();
        menu.MoveTo(new((toggleLow.X + toggleHigh.X) / 2, toggleLow.Y - gap * (toggleHigh.Y - toggleLow.Y) / height));
        for (var i = 0; i < choices.Length; i++)
        {
            choices[i].Get<Box>()!.Place(new(.5f, 1), new(.5f, 1), new(0, -(height + gap) * i), new(size.X, height));
            var label = choices[i].Owner.GetInChildren<Label>()!;
            label.Style = label.Style with { Size = style.Size * 1.15f, SmallestSize = style.SmallestSize };
        }
    }
}
