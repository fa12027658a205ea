using Application.Abilities;
using Application.Queries;
using SharedKernel.Identifiers;
using SharedKernel.Time;

namespace Battlefield.Hud;

/// <summary>
/// Knows the cooldowns of the abilities, and which ability is aimed. Between two answers of the match it counts the cooldowns down by
/// itself.
/// </summary>
public sealed class AbilityHudPresenter(IQueryBus queries, IClock clock)
{
    private IReadOnlyList<AbilityCooldownReadModel> cooldowns = [];
    private double knownSince;

    /// <summary>The ability that is being aimed, or an empty id.</summary>
    public CatalogId Selected { get; private set; }

    public async ValueTask SynchronizeAsync(CancellationToken token = default)
    {
        var answer = await queries.QueryAsync(new GetAbilityCooldownsQuery(), token) ?? [];
        // The same list again holds no news: its seconds count from when it first arrived.
        if (!ReferenceEquals(answer, cooldowns)) (cooldowns, knownSince) = (answer, clock.NowSeconds);
    }

    public void Select(CatalogId ability) => Selected = ability;

    public void Cancel() => Selected = default;

    public bool TryGetAbility(CatalogId ability, out AbilityState state)
    {
        for (var i = 0; i < cooldowns.Count; i++)
        {
            if (cooldowns[i].AbilityId != ability) continue;
            state = Project(cooldowns[i]);
            return true;
        }
        state = default;
        return false;
    }

    private AbilityState Project(AbilityCooldownReadModel cooldown)
    {
        var remaining = Math.Max(0, cooldown.RemainingCooldownSeconds - Math.Max(0, clock.NowSeconds - knownSince));
        var total = cooldown.ConfiguredCooldownSeconds;
        var shareLeft = total <= 0 ? 0 : (float)Math.Min(1, remaining / total);
        return new(remaining <= 0, cooldown.AbilityId == Selected, shareLeft, (int)Math.Round(remaining));
    }
}
