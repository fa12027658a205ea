using Engine.Networking;

namespace Engine.Tests.Networking;

/// <summary>Networked object that records every value and call that reaches it.</summary>
internal sealed class Figurine : NetworkBehaviour
{
    private readonly Synced<int> most, now;
    private readonly SyncedList<string> names;
    private readonly RemoteCall<int> ask, answer, shout;

    public Figurine()
    {
        most = Share(0, (_, fresh) => Heard.Add($"most {fresh}"));
        now = Share(0, (old, fresh) => Heard.Add($"now {old} to {fresh} of {most!.Value}"));
        names = ShareList<string>();
        ask = Call<int>(CallWay.ToServer, nameof(Ask), number =>
            Heard.Add(number >= 0 ? $"asked {number}" : throw new WireException("nobody asks for less than nothing")));
        answer = Call<int>(CallWay.ToOwner, nameof(Answer), number => Heard.Add($"answered {number}"));
        shout = Call<int>(CallWay.ToAll, nameof(Shout), number => Heard.Add($"shouted {number}"));
    }

    public List<string> Heard { get; } = [];

    public SyncedList<string> Names => names;

    public int Now => now.Value;

    public void Set(int current, int maximum) => (now.Value, most.Value) = (current, maximum);

    public void Ask(int number) => ask.Invoke(number);

    public void Answer(int number) => answer.Invoke(number);

    public void Shout(int number) => shout.Invoke(number);

    protected internal override void OnLocalPlayerStart() => Heard.Add("mine");
}
