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

    private (RemoteCall<string>, RemoteCall<string>, RemoteCall<int>, RemoteCall<DeedNews>) PrepareRewardCalls() =>
    (
        Call<string>(CallWay.ToOwner, nameof(TargetBoonGranted), label =>
        {
            Note(label);
            RewardChest.ResolveNetworkChoices();
            Log.Info($"[Roguelike] client boon granted: {label}");
        }),
        Call<string>(CallWay.ToOwner, nameof(TargetModifierRecorded), label =>
        {
            Note(label);
            Log.Info($"[Roguelike] client modifier recorded: {label}");
        }),
        Call<int>(CallWay.ToOwner, nameof(TargetStonesHaul), haul =>
        {
            var game = Find.First<RoguelikeGameController>();
            if (game != null) game.ReceiveStonesHaul(haul);
        }),
        Call<DeedNews>(CallWay.ToOwner, nameof(TargetDeedProgress), static deed =>
        {
            if (GuestRewardLimits.Current is { } rewards && rewards.LimitDeed(deed.Id, deed.Amount) is > 0 and var done)
                MetaProgress.EarnDeed(deed.Id, done, deed.Level);
        }));

    private (RemoteCall<float>, RemoteCall<ValueTuple>, RemoteCall<Vector3>, RemoteCall<float>) PrepareFeelCalls() =>
    (
        Call<float>(CallWay.ToOwner, nameof(TargetCounterWindow), duration =>
        {
            controller.GrantCounterWindow(Math.Clamp(duration, 0, 10));
            Log.Info("[Roguelike] client counter shimmer");
        }),
        Call<ValueTuple>(CallWay.ToOwner, nameof(TargetCounterConsumed), _ => controller.CloseCounterWindow()),
        Call<Vector3>(
            CallWay.ToOwner, nameof(TargetFeel),
            static felt => ShowFeel(MathF.Min(felt.X, 1), MathF.Min(felt.Y, 2), MathF.Min(felt.Z, 15)), reliable: false),
        Call<float>(CallWay.ToOwner, nameof(TargetSetCameraFacing), from =>
        {
            unsent.ForgetTurns();
            controller.SetCameraFacing(from + turned);
        }));

    /// <summary>Records a boon, within the limits of what a real run gives.</summary>
    private void Note(string boon)
    {
        if (controller.Stats.OrNull() is { Acquired.Count: < MostBoons } stats)
            stats.RecordModifier(boon.Length > LongestName ? boon[..LongestName] : boon);
    }

    private static void ShowFeel(float shake, float shakeSeconds, float fovPunch)
    {
        var camera = Find.First<ThirdPersonCamera>();
        if (camera != null && shake > 0) camera.Shake(shake, shakeSeconds);
        if (camera != null && fovPunch > 0) camera.PunchFov(fovPunch);
        Log.Info($"[Roguelike] client own feel: shake={shake:0.##} fov={fovPunch:0.#}");
    }

    internal readonly record struct DeedNews(string Id, int Amount, int Level);
}
