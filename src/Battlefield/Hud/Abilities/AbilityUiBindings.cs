using Application.Commands;
using Application.Queries;
using Content.Strongholds.Marks;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Time;

namespace Battlefield.Hud;

/// <summary>Connects the abilities' buttons to the match, and marks on the ground where the aimed ability would strike.</summary>
[OnlyOne]
public sealed class AbilityUiBindings : Component
{
    /// <summary>Real seconds between two queries for the cooldowns.</summary>
    private const float RefreshInterval = .1f;

    /// <summary>Metres that the target must move before the ring follows it.</summary>
    private const float RingTolerance = .05f;

    private AbilityHudPresenter? hud;
    private AbilityTargetingPresenter? targeting;
    private CancellationToken lifetime;
    private RangeRing? ring;
    private double nextRefresh;
    private bool isRefreshing;

    /// <summary>Returns the height of the land on which the ring lies, at x and z. Set by the code that adds this component.</summary>
    public Func<float, float, float> Ground { get; set; } = static (_, _) => 0;

    public bool IsTargeting => targeting is { IsTargeting: true };

    /// <summary>Metres that the aimed ability reaches around its target.</summary>
    public float Radius => (float)(targeting?.Radius ?? 0);

    /// <summary>Connects the buttons to a match, in place of any earlier one.</summary>
    public void Install(
        ICommandBus commands, IQueryBus queries, CancellationToken lifetimeToken, IClock clock, IViewportGroundTargetQuery viewport)
    {
        HideRing();
        hud = new(queries, clock);
        targeting = new(commands, viewport, hud);
        (lifetime, nextRefresh) = (lifetimeToken, 0);
    }

    public async void Press(CatalogId ability)
    {
        try
        {
            if (targeting is not null) await targeting.ClickAsync(ability, lifetime);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }

    /// <summary>Finds the ground in the middle of the view, where the aimed ability would strike. Returns false if there is none.</summary>
    public bool TryAim(out Vector3 place)
    {
        GroundTargetPoint target = default;
        var hasTarget = targeting is not null && targeting.TryAim(out target);
        place = target.ToVector();
        return hasTarget;
    }

    public void Cancel() => hud?.Cancel();

    public AbilityState StateOf(CatalogId ability) => hud is not null && hud.TryGetAbility(ability, out var state) ? state : default;

    protected override void OnUpdate()
    {
        if (lifetime.IsCancellationRequested || targeting is null) return;
        if (!isRefreshing && Clock.RealNow >= nextRefresh) Refresh();
        if (targeting.IsTargeting && targeting.TryAim(out var target)) ShowRing(target.ToVector());
        else HideRing();
    }

    protected override void OnDisable() => HideRing();

    private void ShowRing(Vector3 place)
    {
        if (ring != null && Vector3.Distance(ring.Transform.Position, place) < RingTolerance) return;
        var radius = (float)targeting!.Radius;
        if (ring != null)
        {
            ring.Lay(place, radius, Ground);
            return;
        }
        ring = RangeRing.Draw(place, radius, Ground, AbilityButton.Aiming, broken: false);
        ring.ShowsThrough = true;
    }

    private void HideRing()
    {
        if (ring != null) ring.Owner.Destroy();
        ring = null;
    }

    private async void Refresh()
    {
        (isRefreshing, nextRefresh) = (true, Clock.RealNow + RefreshInterval);
        try
        {
            await hud!.SynchronizeAsync(lifetime);
        }
        catch (OperationCanceledException) when (lifetime.IsCancellationRequested)
        {
            // The match is over.
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
        finally
        {
            isRefreshing = false;
        }
    }
}
