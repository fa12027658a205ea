namespace Roguelike.Network;

/// <summary>The calls by which the host tells things to the machine of the hero's own player.</summary>
public sealed partial class HeroNetwork
{
    /// <summary>Boons that are recorded at most, however many a host sends.</summary>
    private const int MostBoons = 1000;

    private readonly RemoteCall<string> boonGranted, modifierRecorded;
    private readonly RemoteCall<int> stonesHaul;
    private readonly RemoteCall<DeedNews> deedProgress;
    private readonly RemoteCall<float> counterWindow, cameraFacing;
    private readonly RemoteCall<ValueTuple> counterConsumed;
    private readonly RemoteCall<Vector3> feel;

    public void TargetBoonGranted(string label) => boonGranted.Invoke(label);

    public void TargetModifierRecorded(string label) => modifierRecorded.Invoke(label);

    public void TargetStonesHaul(int haul) => stonesHaul.Invoke(haul);

    public void TargetDeedProgress(string id, int amount, int level) => deedProgress.Invoke(new(id, amount, level));

    public void TargetCounterWindow(float duration) => counterWindow.Invoke(duration);

    public void TargetCounterConsumed() => counterConsumed.Invoke(default);

    public void TargetFeel(float shake, float shakeSeconds, float fovPunch) => feel.Invoke(new(shake, shakeSeconds, fovPunch));

    /// <summary>
    /// Turns the player's view. He is sent the direction from which all his turns count, since some may still be on their way here. Otherwise
    /// his stick would point aside from then on.
    /// </summary>
    public void TargetSetCameraFacing(float yaw)
    {
        remoteSource?.ForgetTurns();
        cameraFacing.Invoke(yaw - turned);
    }

    private void TakeBoon(string label)
    {
        Note(label);
        RewardChest.ResolveNetworkChoices();
        Log.Info($"[Roguelike] client boon granted: {label}");
    }

    private void TakeModifier(string label)
    {
        Note(label);
        Log.Info($"[Roguelike] client modifier recorded: {label}");
    }

    /// <summary>Records a boon, within the limits of what a real run gives.</summary>
    private void Note(string boon)
    {
        if (controller.Stats.Acquired.Count < MostBoons)
            controller.Stats.RecordModifier(boon.Length > LongestName ? boon[..LongestName] : boon);
    }

    private static void TakeStones(int haul)
    {
        var game = Find.First<RoguelikeGameController>();
        if (game != null) game.ReceiveStonesHaul(haul);
    }

    private static void TakeDeed(DeedNews deed)
    {
        if (GuestRewardLimits.Current is { } rewards && rewards.LimitDeed(deed.Id, deed.Amount) is > 0 and var done)
            MetaProgress.EarnDeed(deed.Id, done, deed.Level);
    }

    private void OpenCounterWindow(float duration)
    {
        controller.GrantCounterWindow(Math.Clamp(duration, 0, 10));
        Log.Info("[Roguelike] client counter shimmer");
    }

    private void TurnCamera(float from)
    {
        unsent.ForgetTurns();
        controller.SetCameraFacing(from + turned);
    }

    /// <param name="felt">How much the view shakes, for how many seconds, and by how many degrees it widens.</param>
    private static void ShowFeel(Vector3 felt)
    {
        var (shake, shakeSeconds, fovPunch) = (MathF.Min(felt.X, 1), MathF.Min(felt.Y, 2), MathF.Min(felt.Z, 15));
        var camera = Find.First<ThirdPersonCamera>();
        if (camera != null && shake > 0) camera.Shake(shake, shakeSeconds);
        if (camera != null && fovPunch > 0) camera.PunchFov(fovPunch);
        Log.Info($"[Roguelike] client own feel: shake={shake:0.##} fov={fovPunch:0.#}");
    }

    internal readonly record struct DeedNews(string Id, int Amount, int Level);
}
