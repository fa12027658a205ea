using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;

namespace Battlefield.Audio;

/// <summary>Tells which events of a match between villages concern the local player.</summary>
internal static class PlayerRelevance
{
    /// <summary>
    /// Whether an event only concerns other players: damage to a rival's walls, a raid on a rival, or the horn that calls another
    /// village's people home.
    /// </summary>
    /// <param name="here">A component of the match.</param>
    public static bool IsForOthers(this in GameplayFeedbackEvent feedback, Component here)
    {
        if (here.Get<ILocalPlayer>()?.LocalVillage.OrNull() is not { } village || feedback.Target.OrNull() is not { } source) return false;
        return feedback.Type switch
        {
            GameplayFeedbackEventType.TowerDamaged or GameplayFeedbackEventType.VillageDamaged =>
                source.Get<TeamMembership>().OrNull() is { } side && side.Value != CombatTeam.Neutral && side.Value != village.Team,
            GameplayFeedbackEventType.WaveSpawned =>
                source.Get<EnemyCamp>().OrNull()?.AggroVillage.OrNull() is { } target && target.Team != village.Team,
            GameplayFeedbackEventType.HornPlayed => source.Get<Village>().OrNull() is { } caller && caller != village,
            _ => false,
        };
    }
}
