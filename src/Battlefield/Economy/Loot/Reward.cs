namespace Battlefield.Economy.Loot;

/// <summary>A buff that lay in a drop, as a card tells of it.</summary>
public sealed class Reward(BuffData buff, RaritySettings rarity)
{
    public BuffData Buff { get; } = buff;

    public string Text { get; } = $"<color=#{Code(rarity.TextColour)}>{rarity.Rarity} {buff.Name}</color>\nDuration: {buff.Duration}s"
        + string.Concat(BuffStat.All.Where(stat => stat.Of(buff) != 1).Select(stat => stat.Describe(stat.Of(buff))));

    private static string Code(Colour colour) =>
        $"{Byte(colour.R):X2}{Byte(colour.G):X2}{Byte(colour.B):X2}";

    private static int Byte(float part) => (int)MathF.Round(Math.Clamp(part, 0, 1) * 255);
}
