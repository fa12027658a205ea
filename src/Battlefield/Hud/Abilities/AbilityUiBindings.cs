using Application.Commands;
using Application.Queries;
using Content.Strongholds.Marks;
using SharedKernel.Geometry;
using SharedKernel.Identifiers;
using SharedKernel.Time;

namespace Battlefield.Hud;

/// <summary>Joins the abilities' buttons with the match, and shows on the ground where the aimed one would strike.</summary>
[OnlyOne]
public sealed class AbilityUiBindings : Component
{
    /// <summary>The match is asked so often, in real seconds.</summary>
    private const float Interval = .1f;

    /// <summary>Metres that the ring may lie beside its place before it is laid anew.</summary>
    private const float Still = .05f;

    private AbilityHudPresenter? hud;
    private AbilityTargetingPresenter? targeting;
    private CancellationToken lifetime;
    private RangeRing? ring;
    private double nextRefresh;
    private bool isRefreshing;

    /// <summary>The land that the ring lies on; whoever adds this sets it.</summary>
    public Func<float, float, float> Ground { get; set; } = static (_, _) => 0;

    public bool IsTargeting => targeting is { IsTargeting: true };

    /// <summary>How far the aimed ability reaches.</summary>
    public float Radius => (float)(targeting?.Radius ?? 0);

    /// <summary>Begins to serve a match, in place of any other.</summary>
    public void Install(
        ICommandBus commands, IQueryBus queries, CancellationToken lifetimeToken, IClock clock, IViewportGroundTargetQuery viewport)
    {
        Unmark();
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

    /// <summary>The ground in the middle of the view, where the aimed ability would strike.</summary>
    public bool TryAim(out Vector3 place)
    {
        GroundTargetPoint target = default;
        var hits = targeting is not null && targeting.TryAim(out target);
        place = target.ToVector();
        return hits;
    }

    public void Cancel() => hud?.Cancel();

    public AbilityState StateOf(CatalogId ability) => hud is not null && hud.TryGetAbility(ability, out var state) ? state : default;

    protected override void OnUpdate()
    {
        if (lifetime.IsCancellationRequested || targeting is null) return;
        if (!isRefreshing && Clock.RealNow >= nextRefresh) Refresh();
        if (targeting.IsTargeting && targeting.TryAim(out var target)) Mark(target.ToVector());
        else Unmark();
    }

    protected override void OnDisable() => Unmark();

    private void Mark(Vector3 place)
    {
        if (ring != null && Vector3.Distance(ring.Transform.Position, place) < Still) return;
        var radius = (float)targeting!.Radius;
        if (ring != null)
        {
            ring.Lay(place, radius, Ground);
            return;
        }
        ring = RangeRing.Draw(place, radius, Ground, AbilityButton.Aiming, broken: false);
        ring.ShowsThrough = true;
    }

    private void Unmark()
    {
        if (ring != null) ring.Owner.Destroy();
        ring = null;
    }

    private async void Refresh()
    {
        (isRefreshing, nextRefresh) = (true, Clock.RealNow + Interval);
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
