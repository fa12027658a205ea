/*
 * Lets callers obtain a bot participant's state as a snapshot through Capture.
 */
namespace Application.Match.Bots;

public interface IBotParticipantSnapshotSource
{
    BotParticipantSnapshot Capture();
}
