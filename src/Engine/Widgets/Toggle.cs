namespace Engine;

/// <summary>A switch that stays as it was clicked; in a group only one is on.</summary>
public sealed class Toggle : Component, IClick
{
    bool on;

    public event Action<bool>? Changed;
    public ToggleGroup? Group { get; init; }

    /// <summary>Shows the state.</summary>
    public Action<bool>? Look { get; set; }
    public bool Interactable { get; set; } = true;

    public bool On { get => on; set { if (Set(value)) Changed?.Invoke(on); } }

    /// <summary>Sets the state without telling anybody.</summary>
    public bool Set(bool value)
    {
        if (on == value) return false;
        on = value;
        if (on) Group?.TurnOthersOff(this);
        Look?.Invoke(on);
        Repaint();
        return true;
    }

    protected override void Created() { Group?.Members.Add(this); Look?.Invoke(on); }
    protected override void Destroyed() => Group?.Members.Remove(this);

    public void Click(PointerEvent e)
    {
        if (!Interactable || !Object.InteractableInTree) Object.Nod();
        else if (!on || Group is null) On = !on;
    }
}

public sealed class ToggleGroup
{
    internal List<Toggle> Members { get; } = [];
    internal void TurnOthersOff(Toggle chosen) { foreach (var t in Members.ToArray()) if (t != chosen) t.On = false; }
}
