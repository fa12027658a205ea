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
    public static bool IsForOthers(this in GameplayFeedbackEvent told, Component here)
    {
        if (here.Get<ILocalPlayer>()?.LocalVillage.OrNull() is not { } mine || told.Target.OrNull() is not { } whom) return false;
        return told.Type switch
        {
            GameplayFeedbackEventType.TowerDamaged or GameplayFeedbackEventType.VillageDamaged =>
                whom.Get<TeamMembership>().OrNull() is { } its && its.Value != CombatTeam.Neutral && its.Value != mine.Team,
            GameplayFeedbackEventType.WaveSpawned => whom.Get<EnemyCamp>().OrNull()?.AggroVillage.OrNull() is { } aim && aim.Team != mine.Team,
            GameplayFeedbackEventType.HornPlayed => whom.Get<Village>().OrNull() is { } caller && caller != mine,
            _ => false,
        };
    }
}
