using Application.Commands;
using Application.Match.Bots;
using Application.Scopes;
using Battlefield.Match;
using SharedKernel.Identifiers;

namespace Battlefield.Network;

/// <summary>Leads a village of a match by the orders that a player there could give.</summary>
public sealed class BotSeat : Component
{
    /// <summary>Seconds between two decisions.</summary>
    private const float Interval = .5f;

    private BotParticipantController bot = null!;
    private ArenaMatch match = null!;
    private float next;
    private bool isThinking;

    /// <summary>How often it has looked around and given its orders.</summary>
    public int Decisions { get; private set; }

    /// <summary>How often one of them was refused.</summary>
    public int Refusals { get; private set; }

    public void Take(ArenaMatch arena, int place, BotLevel level, PlayerId name, ICommandDispatcher commands)
    {
        match = arena;
        bot = new(
            new(BotStrategySettings.Of(level)), new ArenaSurvey(arena, arena.Villages[place]), commands,
            new ScopeCommandContextFactory(name, CommandScope.Match, CommandAuthority.Player, new NewCorrelationIdSource()));
    }

    protected override void OnUpdate()
    {
        if (isThinking || !match.IsRunning || SceneSimulation.IsPaused(match) || Clock.RealNow < next) return;
        next = Clock.RealNow + Interval;
        Think();
    }

    private async void Think()
    {
        isThinking = true;
        try
        {
            if (!(await bot.TickAsync(default)).IsSuccess) Refusals++;
            Decisions++;
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
        finally
        {
            isThinking = false;
        }
    }
}
