namespace Roguelike.Hud;

public sealed partial class TouchControls
{
    /// <summary>Size of the letters that explain the buttons: in millimetres, and at least in units of the page.</summary>
    private const float WordMm = 2.1f, MinWordSize = 16;

    private readonly List<(Label Label, FadeGroup Group)> words = [];

    /// <summary>Explains the buttons, whose pictures don't tell that one of them can be held. Called in every frame.</summary>
    public void Explain(bool shown)
    {
        if (shown && game.Hero != null)
        {
            var canBlock = MeleeKit.Of(game.Hero.Class).CanBlock;
            LocalizedText.Set(words[0].Label, canBlock ? "heavy (hold)" : "knives (hold)");
            LocalizedText.Set(words[1].Label, canBlock ? "guard" : "smoke");
        }
        foreach (var (_, group) in words) group.Fade(shown);
    }

    private void BuildWords()
    {
        foreach (var (button, word) in new[] { (strike, "heavy (hold)"), (guard, "guard"), (dodge, "dodge"), (lockOn, "lock on") })
        {
            var label = button.Box.Label("Word", word, TextRole.World, 30, new(.5f, 0), default, 0, UiFactory.Chalk);
            words.Add((label, label.Add<FadeGroup>()));
        }
    }

    /// <param name="letters">Size of the letters. A long word has smaller ones, so that it stays off the button beside it.</param>
    private void LayWords(float letters, float gap)
    {
        foreach (var (label, _) in words)
        {
            label.Style = label.Style with { Size = letters };
            label.OneLine(.6f * letters).Box.ExtraSize = new(label.Box.Parent!.ExtraSize.X + gap, 1.5f * letters);
        }
    }
}
