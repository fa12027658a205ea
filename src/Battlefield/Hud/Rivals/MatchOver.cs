namespace Battlefield.Hud;

/// <summary>The page at the end of a match between villages: who has won, and how.</summary>
public sealed class MatchOver : EndPage
{
    /// <summary>Height of the panel, which has less to show than a campaign's.</summary>
    private const float Height = 860;

    private readonly Label advice;

    /// <param name="first">Caption of the main button, which most players will press.</param>
    public MatchOver(Box page, bool won, string title, string how, string first = "Play again")
        : base(page, won, title, first, "Map")
    {
        Headline = how;
        Panel.ExtraSize = Panel.ExtraSize with { Y = Height };
        advice = Panel.Label("Advice", "", TextRole.Emphasis, 31);
        advice.Box.Place(Anchor.Bottom, Anchor.Middle, new(0, 332), new(PanelWidth, 40));
        advice.OneLine(18);
    }

    public Button Again => Ways[0];

    public Button Leave => Ways[1];

    /// <summary>Shows a line above the buttons, with what the player should know before he presses one.</summary>
    public void ShowAdvice(string english) => LocalizedText.Set(advice, english);
}
