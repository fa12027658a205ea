using System.Diagnostics;
using Application.Match.Remote;
using Engine.Networking;

namespace Harness.Match.Proofs;

/// <summary>Logs how long this machine needs for each order of a remote player, from its arrival until its answer leaves.</summary>
public sealed class CommandTiming : Component
{
    /// <summary>Most orders to measure. A server runs for weeks, and the first orders say enough.</summary>
    private const int Limit = 256;

    private readonly double startSeconds = Clock.RealNow;
    private readonly long startTimestamp = Stopwatch.GetTimestamp();
    private readonly Dictionary<string, Sample> underWay = [];
    private readonly Queue<Sample> answered = [];
    private int count;

    /// <summary>Seconds since the program began, exact to the moment and not just to the frame.</summary>
    private double Now => startSeconds + Stopwatch.GetElapsedTime(startTimestamp).TotalSeconds;

    /// <summary>Starts if the program was given "-pvpCommandTiming".</summary>
    public static void TryLaunch()
    {
        if (Platform.Current.Arguments.Contains("-pvpCommandTiming")) Game.Lasting.Add("Command timing").Add<CommandTiming>();
    }

    protected override void OnStart()
    {
        Connection.MessagePassed += Watch;
        Log.Info("PVP_COMMAND_TIMING_READY");
    }

    protected override void OnLateUpdate()
    {
        while (answered.TryDequeue(out var sample)) Log.Info($"PVP_COMMAND_TIMING {Json.Write(sample)}");
    }

    protected override void OnDestroy() => Connection.MessagePassed -= Watch;

    private void Watch(PassingMessage message)
    {
        if (message.IsIncoming) Begin(message);
        else if (underWay.Count > 0 && message.Is<CommandAnswer>(out var answer) && underWay.Remove(answer.Correlation, out var sample))
        {
            (sample.ReplyQueuedAt, sample.ResultCode) = (Now, (int)answer.Code);
            sample.HandlerMs = (sample.ReplyQueuedAt - sample.ReceivedAt) * 1000;
            answered.Enqueue(sample);
            count++;
        }
    }

    private void Begin(PassingMessage message)
    {
        if (count >= Limit || underWay.Count >= Limit || !message.Is<CommandEnvelope>(out var order) || order.Correlation.Length == 0) return;
        underWay[order.Correlation] = new()
        {
            CorrelationId = order.Correlation, CommandType = order.Kind, Sequence = order.Number, ReceivedAt = Now,
        };
    }

    private sealed record Sample
    {
        public string CorrelationId { get; set; } = "";

        public string CommandType { get; set; } = "";

        public long Sequence { get; set; }

        public int ResultCode { get; set; }

        public double ReceivedAt { get; set; }

        public double ReplyQueuedAt { get; set; }

        public double HandlerMs { get; set; }
    }
}
