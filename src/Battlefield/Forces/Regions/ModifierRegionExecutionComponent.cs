using Domain.Combat.ModifierRegions;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Battlefield.Forces;

/// <summary>Places the regions that players' abilities create.</summary>
public sealed class ModifierRegionExecutionComponent : Component, IModifierRegionExecutionPort
{
    private Template? template;
    private Func<PlayerId, TeamId>? resolveTeam;
    private Action<SceneObject>? configureSpawn;

    /// <param name="regionTemplate">Template with a region and its timer.</param>
    /// <param name="spawnedConfiguration">Called with each new region before other components see it.</param>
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
