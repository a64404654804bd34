namespace Engine;

/// <summary>A switch that is on or off; in a group only one is on.</summary>
public sealed class Toggle : Component, IClick
{
    bool on;

    public event Action<bool>? Changed;
    public ToggleGroup? Group { get; init; }

    /// <summary>Called when the state changes, to show it.</summary>
    public Action<bool>? ShowState { get; set; }
    public bool Interactable { get; set; } = true;

    public bool On { get => on; set { if (SetSilently(value)) Changed?.Invoke(on); } }

    /// <summary>Sets the state without raising <see cref="Changed"/>. Returns false if it was already set.</summary>
    public bool SetSilently(bool value)
    {
        if (on == value) return false;
        on = value;
        if (on) Group?.TurnOthersOff(this);
        ShowState?.Invoke(on);
        Repaint();
        return true;
    }

    protected override void Created() { Group?.Members.Add(this); ShowState?.Invoke(on); }
    protected override void Destroyed() => Group?.Members.Remove(this);

    public void Click(PointerEvent e)
    {
        if (!Interactable || !Object.InteractableInTree) Object.Pulse();
        else if (!on || Group is null) On = !on;
    }
}

public sealed class ToggleGroup
{
    internal List<Toggle> Members { get; } = [];
    internal void TurnOthersOff(Toggle chosen) { foreach (var t in Members.ToArray()) if (t != chosen) t.On = false; }
}
