using Application.Abilities;
using Application.Commands;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;

namespace Battlefield.Hud;

/// <summary>
/// An ability is pressed once to aim it at the middle of the view, and again to use it there. Whatever is refused leaves the
/// aim as it was.
/// </summary>
public sealed class AbilityTargetingPresenter(ICommandBus commands, IViewportGroundTargetQuery viewport, AbilityHudPresenter hud)
{
    /// <summary>How far the playable ground may lie from where the view meets the land.</summary>
    private const double MaximumSampleDistance = 40;

    private const double DefaultTargetingRadius = 10;

    public bool IsTargeting => !hud.Selected.IsEmpty;

    /// <summary>How far the aimed ability reaches around its middle.</summary>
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

    /// <summary>The playable ground in the middle of the view; false while there is none.</summary>
    public bool TryAim(out GroundTargetPoint target) => viewport.TrySampleViewportCenter(MaximumSampleDistance, out target) && target.IsFinite;

    private async ValueTask<CommandResult> ActivateAsync(CancellationToken token)
    {
        if (!TryAim(out var target))
            return CommandResult.Failure(CommandResultCode.Invalid, "Viewport center does not intersect the playable surface.");
        var result = await commands.DispatchAsync(new ActivateAbilityCommand(hud.Selected, target), token);
        if (result.IsSuccess) hud.Cancel();
        // Used, or still resting though it seemed ready: either way the match knows better now.
        if (result.IsSuccess || result.Code == CommandResultCode.Conflict) await hud.SynchronizeAsync(token);
        return result;
    }
}
