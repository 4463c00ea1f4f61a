import type { Movement } from "./movement.web";
import { checkIsVertical, getOutwards } from "./side";
import type { Release, SlidingPanelProps } from "./types";

/** Whether an element between the finger and the panel can scroll in this direction. */
const canScroll = (
  from: EventTarget | null,
  panel: HTMLElement,
  isVertical: boolean,
  by: number,
): boolean => {
  for (
    let element = from;
    element instanceof HTMLElement && element !== panel;
    element = element.parentElement
  ) {
    const { overflowX, overflowY } = getComputedStyle(element);
    if (!/auto|scroll/.test(isVertical ? overflowY : overflowX)) continue;
    const [position, room] = isVertical
      ? [element.scrollTop, element.scrollHeight - element.clientHeight]
      : [element.scrollLeft, element.scrollWidth - element.clientWidth];
    // A finger that moves down scrolls up.
    if (by > 0 ? position > 0 : position < room - 1) return true;
  }
  return false;
};

interface Options {
  readonly side: SlidingPanelProps["side"];
  readonly after: number;
  readonly onRelease: (release: Release) => void;
}

/** Lets the panel follow a finger or the mouse towards its side. Gives the function that ends it. */
export const followDrags = (
  panel: HTMLElement,
  movement: Movement,
  { side, after, onRelease }: Options,
): (() => void) => {
  const isVertical = checkIsVertical(side);
  const outwards = getOutwards(side);
  let drag: { readonly x: number; readonly y: number; readonly target: EventTarget | null } | null = null;
  let isFollowing = false;
  /** Where the panel was when the finger took it, which may have been on its way. */
  let base = 0;
  /** The movement in the last tenth of a second, which gives the speed at the end. */
  let trail: { readonly time: number; readonly way: number }[] = [];

  const measure = ({ clientX, clientY }: { readonly clientX: number; readonly clientY: number }) => {
    const [x, y] = [clientX - (drag?.x ?? 0), clientY - (drag?.y ?? 0)];
    return isVertical ? { way: y * outwards, aside: x } : { way: x * outwards, aside: y };
  };
  /** Whether a drag moves the panel: it goes mostly outwards, and nothing below the finger scrolls that way. */
  const isOurs = (point: { readonly clientX: number; readonly clientY: number }): boolean => {
    const { way, aside } = measure(point);
    return way > Math.abs(aside) && !canScroll(drag?.target ?? null, panel, isVertical, way * outwards);
  };

  const start = (event: PointerEvent): void => {
    // A drag in a text field selects text.
    const isInField = event.target instanceof Element && event.target.closest("input, textarea");
    if (!event.isPrimary || event.button !== 0 || isInField) return;
    drag = { x: event.clientX, y: event.clientY, target: event.target };
    trail = [{ time: event.timeStamp, way: 0 }];
  };
  const move = (event: PointerEvent): void => {
    if (!drag || !event.isPrimary) return;
    const { way } = measure(event);
    // Of a quick flick the page hears one or two moves, so the way until the panel follows counts too.
    trail = [...trail.filter(({ time }) => event.timeStamp - time < 100), { time: event.timeStamp, way }];
    if (!isFollowing) {
      if (way <= after || !isOurs(event)) return;
      isFollowing = true;
      const offset = movement.getOffset();
      base = offset === 0 ? 0 : offset - way;
      panel.setPointerCapture(event.pointerId);
      panel.style.userSelect = "none";
    }
    movement.place(Math.max(base + way, 0));
  };
  const end = (event: PointerEvent): void => {
    if (!event.isPrimary) return;
    drag = null;
    if (!isFollowing) return;
    isFollowing = false;
    panel.style.userSelect = "";
    const recent = trail.filter(({ time }) => event.timeStamp - time < 100);
    const [first, last] = [recent[0], recent.at(-1)];
    const time = first && last ? last.time - first.time : 0;
    const velocity = first && last && time > 0 ? ((last.way - first.way) / time) * 1000 : 0;
    onRelease({ x: event.clientX, offset: movement.getOffset(), size: movement.getSize(), velocity });
  };
  /** Keeps the browser from scrolling, since it would then report no further movements. */
  const holdScrolling = (event: TouchEvent): void => {
    const touch = event.touches[0];
    if (drag && touch && event.cancelable && (isFollowing || isOurs(touch))) event.preventDefault();
  };

  panel.addEventListener("pointerdown", start);
  panel.addEventListener("pointermove", move);
  panel.addEventListener("pointerup", end);
  panel.addEventListener("pointercancel", end);
  panel.addEventListener("touchmove", holdScrolling, { passive: false });
  return () => {
    panel.removeEventListener("pointerdown", start);
    panel.removeEventListener("pointermove", move);
    panel.removeEventListener("pointerup", end);
    panel.removeEventListener("pointercancel", end);
    panel.removeEventListener("touchmove", holdScrolling);
  };
};
