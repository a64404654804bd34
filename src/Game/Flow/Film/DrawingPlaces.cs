namespace Game;

/// <summary>Places objects in a drawing such as a <see cref="Scenery"/>: by their middle, from its upper left corner.</summary>
static class DrawingPlaces
{
    extension<T>(T o) where T : IPlaceable
    {
        public T InDrawing(float x, float y) => o.Anchor(0, 1).At(x, -y);

        public T InDrawing(float x, float y, float width, float height) => o.Anchor(0, 1).At(x, -y, width, height);
    }
}
