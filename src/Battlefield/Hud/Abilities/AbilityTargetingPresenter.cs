using Application.Abilities;
using Application.Commands;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;

namespace Battlefield.Hud;

/// <summary>
/// Aims an ability at the middle of the view on the first press, and uses it there on the second. If the match refuses, the ability
/// stays aimed.
/// </summary>
public sealed class AbilityTargetingPresenter(ICommandBus commands, IViewportGroundTargetQuery viewport, AbilityHudPresenter hud)
{
    /// <summary>Most metres from the point where the view meets the land to the playable ground.</summary>
    private const double MaximumSampleDistance = 40;

    private const double DefaultTargetingRadius = 10;

    public bool IsTargeting => !hud.Selected.IsEmpty;

    /// <summary>Metres that the aimed ability reaches around its target.</summary>
    public double Radius =>
        AbilityCatalog.All.FirstOrDefault(ability => ability.Id == hud.Selected)?.TargetingRadius ?? DefaultTargetingRadius;

    public async ValueTask<CommandResult> ClickAsync(CatalogId ability, CancellationToken token = default)
    {
        await hud.SynchronizeAsync(token);
        if (!hud.TryGetAbility(ability, out var state))
            return CommandResult.Failure(CommandResultCode.NotFound, "The selected ability is unavailable.");
        if (!state.Ready) return CommandResult.Failure(CommandResultCode.Conflict, "Ability is cooling down.");
        if (state.Selected) return await ActivateAsync(token);
        hud.Select(ability);
        return CommandResult.Success();
    }

    /// <summary>Finds the playable ground in the middle of the view. Returns false if there is none.</summary>
    public bool TryAim(out GroundTargetPoint target) => viewport.TrySampleViewportCenter(MaximumSampleDistance, out target) && target.IsFinite;

    private async ValueTask<CommandResult> ActivateAsync(CancellationToken token)
    {
        if (!TryAim(out var target))
            return CommandResult.Failure(CommandResultCode.Invalid, "Viewport center does not intersect the playable surface.");
        var result = await commands.DispatchAsync(new ActivateAbilityCommand(hud.Selected, target), token);
        if (result.IsSuccess) hud.Cancel();
        // A conflict means that the ability is still cooling down. Then, as after a use, the match has newer cooldowns.
        if (result.IsSuccess || result.Code == CommandResultCode.Conflict) await hud.SynchronizeAsync(token);
        return result;
    }
}
