using Application.Commands;

namespace Application.Match.Bots;

/// <summary>A decision of a bot, and the commands that carry it out.</summary>
public sealed class BotDecision
{
    public BotDecision(BotIntent intent, IEnumerable<ICommand> commands, bool advancesStrategicCycle)
    {
        ArgumentNullException.ThrowIfNull(commands);
        (Intent, Commands, AdvancesStrategicCycle) = (intent, Arguments.Copy(commands), advancesStrategicCycle);
    }

    public static BotDecision None { get; } = new(BotIntent.None, [], false);

    public BotIntent Intent { get; }

    public IReadOnlyList<ICommand> Commands { get; }

    /// <summary>Whether the bot's next free step is of the other kind: an attack after building, building after an attack.</summary>
    public bool AdvancesStrategicCycle { get; }
}

public enum BotIntent
{
    None = 0,
    Defend = 1,
    Expand = 2,
    Upgrade = 3,
    Attack = 4,
}
