using Application.Transactions;
using Domain.Combat.Artillery;
using Domain.Combat.ModifierRegions;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Random;
using SharedKernel.Time;

namespace Application.Abilities;

/// <summary>Builds and connects all that abilities need in one match. Every cooldown begins anew with it.</summary>
public sealed class AbilityRuntimeComposition
{
    public AbilityRuntimeComposition(
        IClock clock,
        IPlayableSurfaceQuery playableSurface,
        IAbilityActorAuthorizationPort actorAuthorization,
        IRandomSource random,
        ICommandUnitOfWork unitOfWork,
        IArtilleryStrikeExecutionPort? artilleryExecution,
        Func<PlayerId>? localPlayer,
        IModifierRegionExecutionPort? regionExecution)
    {
        Clock = Arguments.Required(clock);
        ArgumentNullException.ThrowIfNull(playableSurface);
        ArgumentNullException.ThrowIfNull(actorAuthorization);
        ArgumentNullException.ThrowIfNull(random);
        if (unitOfWork is not IStagedCommandTransaction transaction)
            throw new ArgumentException("Ability runtime requires one staged command unit of work.", nameof(unitOfWork));

        CooldownState = new(AbilityCatalog.All);
        Spawner = new(random, artilleryExecution);
        ActivationHandler = new(
            AbilityCatalog.All, CooldownState, clock, actorAuthorization, playableSurface,
            new AbilityExecutionPortAdapter(Spawner, transaction, regionExecution), transaction);
        CooldownsHandler = new(CooldownState, clock, localPlayer);
    }

    public AbilityDefinition Definition => AbilityCatalog.Artillery;

    public IClock Clock { get; }

    public AbilityCooldownState CooldownState { get; }

    public ArtilleryStrikeSpawner Spawner { get; }

    public ActivateAbilityCommandHandler ActivationHandler { get; }

    public GetAbilityCooldownsHandler CooldownsHandler { get; }
}
