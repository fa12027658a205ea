using Content.Bodies;
using Content.Clips;
using Content.Motion;
using Engine.Animation;

namespace Content.Tests.Figures;

/// <summary>Every kind of body with its rig, as large as the game shows it. They are built once for all tests.</summary>
internal sealed record Role(string Name, Body Body, BodyClips Rig, float Scale)
{
    private const float Giant = 2.1f;

    private static readonly Lazy<Role[]> Everyone = new(static () =>
    {
        (Blueprint Plan, string Rig, float Scale)[] plans =
        [
            (Roster.Swordsman(), "Swordsman", 1), (Roster.Bowman(), "Bowman", 1), (Roster.Axeman(), "Axeman", 1),
            (Roster.Abrek(), "AbrekHero", 1), (Roster.Kinsman(), "Kinsman", 1), (Roster.Thrall(), "Thrall", 1),
            (Roster.Slinger(), "Slinger", 1), (Roster.StoneGiant(size: 1 / Giant), "Giant", Giant),
            (Roster.ForgeSmith(size: 1.05f / Giant), "Pkharmat", Giant), (Roster.SwordGiant(size: 1), "Seska", Giant),
        ];
        var bodies = BodyBuilder.Build([.. plans.Select(static plan => plan.Plan)]);
        return [.. plans.Select((plan, i) => new Role(plan.Rig, bodies[i], AllBodyClips.All[plan.Rig], plan.Scale))];
    });

    private AnimationSet? can;

    public static Role[] All => Everyone.Value;

    public static TheoryData<string> Names => [.. AllBodyClips.All.Keys];

    public AnimationSet Can => can ??= AnimationBuilder.Of(Rig, Body.Skeleton, overLegs: false);

    public static Role Of(string name) => All.First(role => role.Name == name);
}
