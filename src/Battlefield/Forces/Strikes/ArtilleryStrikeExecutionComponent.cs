using Domain.Combat.Artillery;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Battlefield.Forces;

/// <summary>Carries out the artillery strikes that players call for.</summary>
[OnlyOne]
public sealed class ArtilleryStrikeExecutionComponent : Component, IArtilleryStrikeExecutionPort
{
    private Template? effectTemplate;
    private Func<PlayerId, TeamId>? teamForActor;
    private Action<SceneObject>? configureSpawnedEffect;

    /// <param name="template">Template with an <see cref="ArtilleryStrikeEffectComponent"/>.</param>
    /// <param name="actorTeamResolver">Returns a player's team. Without it, every strike belongs to the first team.</param>
    /// <param name="spawnedEffectConfiguration">Called with each strike before it begins.</param>
    public void Configure(
        Template? template,
        Func<PlayerId, TeamId>? actorTeamResolver = null,
        Action<SceneObject>? spawnedEffectConfiguration = null) =>
        (effectTemplate, teamForActor, configureSpawnedEffect) = (template, actorTeamResolver, spawnedEffectConfiguration);

    public TeamId ResolveSourceTeam(PlayerId actor) => teamForActor?.Invoke(actor) ?? TeamId.Team1;

    public void Execute(ArtilleryStrikeRequest request)
    {
        if (effectTemplate is null)
        {
            Log.Error("The artillery has no effect template.", this);
            return;
        }
        var effect = SimulationSpawnComponent.Ensure(Owner).Spawn(
            effectTemplate, request.Center.ToVector(), Quaternion.Identity, configure: configureSpawnedEffect);
        effect.Add<ArtilleryStrikeEffectComponent>().Play(request, ResolveSourceTeam(request.Actor));
    }
}
