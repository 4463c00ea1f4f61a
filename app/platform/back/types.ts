/**
 * The system's own way back: a browser's button, Android's key or gesture. The application keeps its history
 * itself and tells here where it stands in it.
 */
export interface Back {
  /** A greater position is a new route, a smaller one means that the application went back by itself. */
  moveTo(position: number): void;
  /**
   * The person went back, or forward, to the route at this position; to -1 from the first one. The listener gives false if it
   * does nothing about it.
   */
  subscribe(listener: (position: number) => boolean): () => void;
  /** Takes the way back from the screens for a pop-up above them. Of several listeners only the last one hears it. */
  intercept(listener: () => void): () => void;
}
