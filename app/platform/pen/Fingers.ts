import type { Pen, Place } from "./types";

/** How far a hand that rests may tremble, in points. */
const TREMBLE = 12;

/**
 * Keeps the lines of several fingers apart. Whatever touches leaves a dot, since the hand may rest before the finger comes or
 * after it. The first one that moves on draws, and the others don't until they touch anew. A hand that slid to its place has
 * drawn, too: once it stays there, it gives way to the finger that comes.
 */
export class Fingers {
  /** From where those have to move on that may still draw. */
  private readonly starts = new Map<number, Place>();
  /** Whose line was begun last. */
  private latest: number | undefined;
  private isDrawing = false;

  touch(finger: number, place: Place, pen: Pen): void {
    this.starts.set(finger, place);
    if (this.isDrawing) return;
    this.latest = finger;
    pen.begin(place);
  }

  move(finger: number, places: readonly Place[], pen: Pen): void {
    const start = this.starts.get(finger);
    const end = places.at(-1);
    if (!start || !end) return;
    const hasMovedOn = Math.hypot(end.x - start.x, end.y - start.y) > TREMBLE;
    if (finger !== this.latest) {
      if (!hasMovedOn) return;
      this.latest = finger;
      pen.begin(start);
    }
    if (hasMovedOn || (this.isDrawing && this.starts.size === 1)) {
      this.isDrawing = true;
      this.starts.clear();
      this.starts.set(finger, end);
    }
    pen.goOn(places);
  }

  lift(finger: number): void {
    if (finger === this.latest) this.letGo();
    else this.starts.delete(finger);
  }

  /** Nobody goes on with a line that is no longer there. */
  letGo(): void {
    this.starts.clear();
    this.latest = undefined;
    this.isDrawing = false;
  }
}
