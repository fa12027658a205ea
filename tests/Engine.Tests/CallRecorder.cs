namespace Engine.Tests;

/// <summary>A component that records every call that it gets.</summary>
internal class CallRecorder : Component
{
    public static List<string> Lines { get; } = [];

    protected override void OnCreate() => Write("create");

    protected override void OnEnable() => Write("enable");

    protected override void OnStart() => Write("start");

    protected override void OnUpdate() => Write("update");

    protected override void OnLateUpdate() => Write("late");

    protected override void OnDisable() => Write("disable");

    protected override void OnDestroy() => Write("destroy");

    protected void Write(string call) => Lines.Add($"{Name} {call}");
}

[Order(-10)]
internal sealed class EarlyCallRecorder : CallRecorder;
