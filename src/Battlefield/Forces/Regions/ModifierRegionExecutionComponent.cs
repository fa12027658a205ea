using Domain.Combat.ModifierRegions;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Battlefield.Forces;

/// <summary>Places the regions that players ask for.</summary>
public sealed class ModifierRegionExecutionComponent : Component, IModifierRegionExecutionPort
{
    private Template? template;
    private Func<PlayerId, TeamId>? resolveTeam;
    private Action<SceneObject>? configureSpawn;

    /// <param name="regionTemplate">Has a region and its timer.</param>
    /// <param name="spawnedConfiguration">Gets each region before anybody else sees it.</param>
    public void Configure(
        Template regionTemplate, Func<PlayerId, TeamId> teamResolver, Action<SceneObject>? spawnedConfiguration = null)
    {
        ArgumentNullException.ThrowIfNull(regionTemplate);
        ArgumentNullException.ThrowIfNull(teamResolver);
        (template, resolveTeam, configureSpawn) = (regionTemplate, teamResolver, spawnedConfiguration);
    }

    public void Execute(ModifierRegionRequest request)
    {
        if (template is null || resolveTeam is null) throw new InvalidOperationException("Regions have no template yet.");
        var team = resolveTeam(request.Actor);
        SimulationSpawnComponent.Ensure(Owner).Spawn(
            template, request.Center.ToVector(), Quaternion.Identity, configure: made =>
            {
                var region = made.Add<ModifierRegionComponent>();
                region.Configure(request.Definition, team, region.RequiredTrait);
                made.Add<TimedModifierRegionComponent>().Begin((float)request.DurationSeconds);
                configureSpawn?.Invoke(made);
            });
    }
}
