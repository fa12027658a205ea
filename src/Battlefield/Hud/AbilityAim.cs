using Application.Abilities;
using Battlefield.Forces;
using Battlefield.Match;
using Content.Strongholds.Marks;
using SharedKernel.Geometry;

namespace Battlefield.Hud;

/// <summary>An ability is pressed once to aim it at the middle of the view, and again to use it there.</summary>
[OnlyOne]
public sealed class AbilityAim : Component
{
    /// <summary>The clock of abilities is asked so often, in real seconds.</summary>
    private const float Interval = .1f;

    private readonly Dictionary<AbilityDefinition, AbilityCooldownReadModel> resting = [];
    private AbilityDefinition? selected;
    private MeshRenderer? mark;
    private Vector3? target;
    private float nextLook;

    /// <summary>The player's hand; whoever adds this sets it.</summary>
    public TowerDefenseController Controller { get; set; } = null!;

    public void Press(AbilityDefinition ability)
    {
        if (selected != ability)
        {
            Cancel();
            selected = ability;
            return;
        }
        if (target is not { } place) return;
        Controller.ActivateAbility(ability.Id, new(place.X, place.Y, place.Z));
        Cancel();
    }

    public void Cancel()
    {
        (selected, target) = (null, null);
        if (mark != null) mark.Owner.Destroy();
        mark = null;
    }

    internal AbilityState StateOf(AbilityDefinition ability) =>
        resting.GetValueOrDefault(ability) is { IsReady: false } rest
            ? new((float)rest.Fill01, $"{Math.Ceiling(rest.RemainingCooldownSeconds)}", selected == ability)
            : new(Selected: selected == ability);

    protected override void OnUpdate()
    {
        if (Clock.RealNow >= nextLook) Look();
        if (selected is null) return;
        var view = Controller.View;
        var ray = view.Camera.ViewportToRay(new(.5f));
        target = view.Ground.TryHit(ray.Origin, ray.Direction, out var place) ? place : null;
        if (target is not { } at) return;
        if (mark == null) mark = GroundMarks.Select(at, 2 * (float)selected.TargetingRadius);
        mark.Transform.Position = at;
    }

    protected override void OnDisable() => Cancel();

    private void Look()
    {
        nextLook = Clock.RealNow + Interval;
        if (Controller.OfflineMatch is not { } match) return;
        var answer = match.Queries.QueryAsync(new GetAbilityCooldownsQuery());
        if (!answer.IsCompletedSuccessfully) return;
        foreach (var rest in answer.Result)
            if (AbilityCatalog.All.FirstOrDefault(ability => ability.Id == rest.AbilityId) is { } ability) resting[ability] = rest;
    }
}
