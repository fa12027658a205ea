using Application.Commands;
using Application.Match.Bots;
using Application.Scopes;
using Battlefield.Match;
using SharedKernel.Identifiers;

namespace Battlefield.Network;

/// <summary>A bot that leads a village of a match, with the same commands that a player could give.</summary>
public sealed class BotSeat : Component
{
    /// <summary>Seconds between two decisions.</summary>
    private const float DecisionInterval = .5f;

    private BotParticipantController bot = null!;
    private ArenaMatch match = null!;
    private double nextDecision;
    private bool isThinking;

    /// <summary>Number of times that the bot has looked around and given its orders.</summary>
    public int Decisions { get; private set; }

    /// <summary>Number of times that an order was refused.</summary>
    public int Refusals { get; private set; }

    public void Take(ArenaMatch arena, int place, PlayerId id, ICommandDispatcher commands)
    {
        match = arena;
        bot = new(
            new(), new ArenaSurvey(arena, arena.Villages[place]), commands,
            new ScopeCommandContextFactory(id, CommandScope.Match, CommandAuthority.Player, new NewCorrelationIdSource()));
    }

    protected override void OnUpdate()
    {
        if (isThinking || !match.IsRunning || SceneSimulation.IsPaused(match) || Clock.RealNow < nextDecision) return;
        nextDecision = Clock.RealNow + DecisionInterval;
        Think();
    }

    private async void Think()
    {
        isThinking = true;
        try
        {
            var result = await bot.TickAsync(default);
            if (!result.IsSuccess)
            {
                Refusals++;
                Log.Warning($"Authoritative bot tick was rejected: {result.Code} - {result.Message}", this);
            }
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
