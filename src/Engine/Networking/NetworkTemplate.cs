namespace Engine.Networking;

/// <summary>A kind of object that the server may share with all machines.</summary>
/// <param name="Body">
/// Builds the object as it also is without a session; null for one that stands on every machine before a session begins.
/// </param>
/// <param name="PrepareForSession">Adds what only a session needs.</param>
public sealed record NetworkTemplate(Template? Body, Action<SceneObject> PrepareForSession);
