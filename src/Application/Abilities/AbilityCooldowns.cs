using System.Diagnostics.CodeAnalysis;
using Application.Queries;
using Application.Transactions;
using SharedKernel.Identifiers;
using SharedKernel.Time;

namespace Application.Abilities;

/// <summary>Keeps when each player may use each ability again. Times are those of the match's own clock.</summary>
public sealed class AbilityCooldownState
{
    private readonly Lock sync = new();
    private readonly IReadOnlyList<AbilityDefinition> definitions;
    private readonly IReadOnlyDictionary<CatalogId, AbilityDefinition> byId;
    private readonly Dictionary<(PlayerId Actor, CatalogId AbilityId), double> nextReadyAt = [];

    public AbilityCooldownState(IEnumerable<AbilityDefinition> definitions)
    {
        ArgumentNullException.ThrowIfNull(definitions);
        this.definitions = Arguments.Copy(definitions);
        byId = AbilityDefinition.ById(this.definitions);
    }

    public bool Contains(CatalogId abilityId) => byId.ContainsKey(abilityId);

    public bool TryGetDefinition(CatalogId abilityId, [NotNullWhen(true)] out AbilityDefinition? definition) =>
        byId.TryGetValue(abilityId, out definition);

    public bool IsReady(PlayerId actor, CatalogId abilityId, double nowSeconds)
    {
        RequireFinite(nowSeconds);
        if (!Contains(abilityId)) return false;
        lock (sync) return !nextReadyAt.TryGetValue((actor, abilityId), out var readyAt) || nowSeconds >= readyAt;
    }

    /// <summary>Starts the ability's cooldown from now, if the transaction is committed.</summary>
    public void StageActivation(PlayerId actor, CatalogId abilityId, double nowSeconds, IStagedCommandTransaction transaction)
    {
        if (actor.IsEmpty) throw new ArgumentException("An ability owner is required.", nameof(actor));
        RequireFinite(nowSeconds);
        ArgumentNullException.ThrowIfNull(transaction);
        if (!TryGetDefinition(abilityId, out var definition))
            throw new KeyNotFoundException("The ability is not configured.");

        var readyAt = nowSeconds + definition.CooldownSeconds;
        transaction.Stage(() =>
        {
            lock (sync) nextReadyAt[(actor, abilityId)] = readyAt;
        });
    }

    /// <summary>Returns every ability's cooldown, in the order of the definitions. A player who has used none finds them all ready.</summary>
    public IReadOnlyList<AbilityCooldownReadModel> Read(PlayerId actor, double nowSeconds)
    {
        RequireFinite(nowSeconds);
        lock (sync) return Arguments.Copy(definitions.Select(definition => Read(actor, definition, nowSeconds)));
    }

    private static void RequireFinite(double nowSeconds)
    {
        if (!double.IsFinite(nowSeconds)) throw new ArgumentOutOfRangeException(nameof(nowSeconds));
    }

    private AbilityCooldownReadModel Read(PlayerId actor, AbilityDefinition definition, double nowSeconds)
    {
        var cooldown = definition.CooldownSeconds;
        var remaining = nextReadyAt.TryGetValue((actor, definition.Id), out var readyAt) ? Math.Max(0, readyAt - nowSeconds) : 0;
        var fill = cooldown <= 0 ? 0 : Math.Min(1, remaining / cooldown);
        return new(definition.Id, cooldown, remaining, fill, remaining <= 0);
    }
}

/// <summary>The cooldown of one ability. <c>Fill01</c> is 1 right after its use and 0 when it is ready.</summary>
public sealed record AbilityCooldownReadModel(
    CatalogId AbilityId, double ConfiguredCooldownSeconds, double RemainingCooldownSeconds, double Fill01, bool IsReady);

/// <summary>Asks for the cooldowns of a player's abilities. Without an actor, the local player is meant.</summary>
public sealed record GetAbilityCooldownsQuery(PlayerId Actor = default) : IQuery<IReadOnlyList<AbilityCooldownReadModel>>;

public sealed class GetAbilityCooldownsHandler(AbilityCooldownState state, IClock clock, Func<PlayerId>? localPlayer)
    : IQueryHandler<GetAbilityCooldownsQuery, IReadOnlyList<AbilityCooldownReadModel>>
{
    public AbilityCooldownState State { get; } = Arguments.Required(state);

    public IClock Clock { get; } = Arguments.Required(clock);

    public IReadOnlyList<AbilityCooldownReadModel> Handle(GetAbilityCooldownsQuery query)
    {
        var actor = query.Actor.IsEmpty && localPlayer is not null ? localPlayer() : query.Actor;
        return State.Read(actor, Clock.NowSeconds);
    }
}
