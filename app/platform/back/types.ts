/**
 * The system's own way back: a browser's button, Android's key or gesture. The application keeps its history
 * itself and tells here where it stands in it.
 */
export interface Back {
  /** A greater position is a new route, a smaller one means that the application went back by itself. */
  moveTo(position: number): void;
  /** The person went back, or forward, to the route at this position. */
  subscribe(listener: (position: number) => void): () => void;
}
