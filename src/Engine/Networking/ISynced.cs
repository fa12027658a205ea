namespace Engine.Networking;

/// <summary>Something of a <see cref="NetworkBehaviour"/> that every client gets to know.</summary>
internal interface ISynced
{
    void Write(WireWriter to);

    void Read(WireReader from);
}
