using Battlefield.Casting;
using Roguelike.Casting;

namespace Orvane;

/// <summary>Which scene the program begins with, or what it answers instead.</summary>
internal readonly record struct Opening(string? Scene, string Answer = "", bool IsMistake = false)
{
    private const string Strategy = "varrow";

    private static string Battles => string.Join(", ", BattleScenes.Names);

    /// <summary>Without a word the roguelike opens, with "varrow" and a name that battle of the strategy game.</summary>
    public static Opening Read(ReadOnlySpan<string> words) => words switch
    {
        [Strategy, var name, ..] when !name.StartsWith('-') => BattleScenes.Match(name) is { } battle
            ? new(battle)
            : new(null, $"There is no battle \"{name}\"; choose {Battles}.", IsMistake: true),
        [Strategy, ..] => new(null, $"Say which battle: {Battles}."),
        _ => new(ValleyScene.Name),
    };
}
