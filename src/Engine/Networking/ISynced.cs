namespace Engine.Networking;

/// <summary>A value of a <see cref="NetworkBehaviour"/> that is sent to every client.</summary>
internal interface ISynced
{
    void Write(WireWriter to);

    void Read(WireReader from);
}
