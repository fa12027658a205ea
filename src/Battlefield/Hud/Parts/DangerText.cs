namespace Battlefield.Hud;

/// <summary>
/// Texts on a plate that take the colour of danger. It is as bright as the plate, so a dark rim grows around their letters meanwhile.
/// </summary>
internal static class DangerText
{
    public static readonly Colour Danger = new(1, .38f, .24f);

    /// <summary>Pixels of dark around letters that have the full colour.</summary>
    private const float FullRim = 2;

    private static readonly PropertyId Rim = "_Rim";

    /// <summary>Gives a text a material of its own, as <see cref="Warn"/> needs it.</summary>
    public static Label CanWarn(this Label text)
    {
        if (text.Material is { } shared) text.Material = new(shared);
        return text;
    }

    /// <param name="danger">0 shows the text in ink as usual, 1 in the colour of danger.</param>
    public static void Warn(this Label text, float danger)
    {
        text.Colour = Colour.Mix(StoneBronzeUiTheme.Ink, Danger, danger);
        text.Material?.Set(Rim, FullRim * danger);
    }
}
