/*
 * Moves drawers and sheets with real touch input, sent through the browser's debugging protocol,
 * and checks when they follow the finger, go back or close. Each test fixes the size of the window
 * first, shows a panel and lets its animations finish, so positions can be compared as exact
 * numbers. A drag stops with the finger still down, which allows a look at the panel before it is
 * released. Results arrive through the promise of the pop-up, and only after the panel has moved
 * out.
 */
import { flushSync } from "react-dom";
import { beforeEach, expect, test, vi } from "vitest";
import { cdp, page, userEvent } from "vitest/browser";
import { emptyPlace } from "../../testing/place";
import { BottomSheet } from "../BottomSheet";
import { Button } from "../Button";
import { Drawer, DrawerPosition } from "../Drawer";
import { Text } from "../Text";
import { useUnsaved } from "../useUnsaved";
import type { PopupProps, PortalResult } from "./host";
import { PromisePortal, usePromisePortal } from "./PromisePortal";

/**
 * The header only asks for closing through requestClose. The promise is settled by cancel, which
 * is left to onClose and so comes at the end of the way out.
 */
const RightDrawer = ({ open, requestClose, cancel }: PopupProps) => (
  <Drawer visible={open} onClose={cancel}>
    <Drawer.Header title="Pop-up" onClose={requestClose} />
  </Drawer>
);
const LeftDrawer = ({ open, requestClose, cancel }: PopupProps) => (
  <Drawer visible={open} onClose={cancel} position={DrawerPosition.Left}>
    <Drawer.Header title="Pop-up" onClose={requestClose} />
  </Drawer>
);
/**
 * Its 99 lines make the content taller than the window, so that there is something to scroll.
 */
const Sheet = ({ cancel }: PopupProps) => (
  <BottomSheet
    onClose={cancel}
    renderHeader={({ closeSheet }) => (
      <BottomSheet.Header title="Pop-up" right={<Button onPress={closeSheet}>Close</Button>} />
    )}
    renderContent={() => Array.from({ length: 99 }, (_, index) => <Text key={index}>Line {index}</Text>)}
  />
);

const root = emptyPlace();
let results: PortalResult[];

const Screen = ({ Popup }: { readonly Popup: typeof RightDrawer }) => {
  const { showPortalAsync } = usePromisePortal();
  return <Button onPress={async () => results.push(await showPortalAsync(Popup))}>Open</Button>;
};

beforeEach(async () => {
  // The drags below use fixed coordinates, such as a height of 300 or 590, which fit only a window
  // of this size without a margin.
  await page.viewport(800, 600);
  document.body.style.cssText = "display: flex; height: 600px; margin: 0";
  results = [];
});

const openButton = page.getByRole("button", { name: "Open" });
const dialog = page.getByRole("dialog", { name: "Pop-up" });
/** Lets everything that moves be where it is going. */
const arrive = async () => {
  // finish returns undefined, so the list is empty only when no animation was left. Each new poll
  // also finishes those that have begun since the last one.
  await expect.poll(() => document.getAnimations().map((animation) => animation.finish())).toEqual([]);
};

/** With a finger, in steps. */
const drag = async (from: readonly [number, number], to: readonly [number, number], steps = 4) => {
  // The protocol counts from the corner of the outer page, while the tests may run in a frame
  // within it. Without this offset the finger would land beside the panel.
  const frame = window.frameElement?.getBoundingClientRect() ?? { x: 0, y: 0 };
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", touchPoints: { x: number; y: number }[]) =>
    cdp().send("Input.dispatchTouchEvent", { type, touchPoints });
  // A part from 0 to 1 of the straight way. Going from 200 to 350 in four steps, the first move is
  // at a quarter: 200 + 150 × 0.25 = 237.5.
  const at = (part: number) => ({
    x: frame.x + from[0] + (to[0] - from[0]) * part,
    y: frame.y + from[1] + (to[1] - from[1]) * part,
  });
  await touch("touchStart", [at(0)]);
  for (let step = 1; step <= steps; step += 1) await touch("touchMove", [at(step / steps)]);
  // The finger is still down when this returns. The caller has to call release, or the next touch
  // would start during this one.
  return { release: () => touch("touchEnd", []) };
};

const show = async (Popup: typeof RightDrawer) => {
  root.render(
    <PromisePortal.Provider>
      <Screen Popup={Popup} />
    </PromisePortal.Provider>,
  );
  await openButton.click();
  await expect.element(dialog).toBeVisible();
  await arrive();
};
/** Of the panel that stands on the shade. */
const panelBox = () => dialog.element().lastElementChild?.getBoundingClientRect() ?? new DOMRect();
// direction is the way out: 1 to the right, -1 to the left. from is where the finger starts,
// counted from the left edge of the panel, and long is a way that must close it.
test.each([
  { name: "right", Popup: RightDrawer, direction: 1, from: 200, long: 250 },
  // Near the edge of the window, however short the way there was.
  { name: "left", Popup: LeftDrawer, direction: -1, from: 380, long: 185 },
])(
  "a drawer on the $name follows the finger, comes back from a short way and closes after a long one",
  async ({ Popup, direction, from, long }) => {
    await show(Popup);
    const { left } = panelBox();
    // The height stays at 300, so the way is purely horizontal. For the left drawer a way of 185
    // goes from left + 380 to left + 195.
    const dragBy = (way: number) => drag([left + from, 300], [left + from + way * direction, 300]);

    const { release: tooShort } = await dragBy(15);
    // Fifteen pixels do not yet count as a drag, so the panel must not have moved at all.
    expect(panelBox().left).toBe(left);
    await tooShort();

    const { release: short } = await dragBy(150);
    // Once it follows, the panel has gone the full 150 pixels, including the first ones during
    // which it stood still.
    expect(panelBox().left).toBe(left + 150 * direction);
    await short();
    await arrive();
    expect(panelBox().left).toBe(left);
    expect(results).toEqual([]);

    const { release: far } = await dragBy(long);
    await far();
    await arrive();
    await expect.poll(() => results).toEqual([{ cancelled: true }]);
    await expect.element(openButton).toHaveFocus();
  },
);

// The same movement of the finger down the sheet means two things: scrolled content moves back
// first, and only content at its top lets the sheet go.
test.each([
  { name: "lets its content scroll", scrolledBy: 1000, expected: [] },
  {
    name: "goes down with its content when that is at its top",
    scrolledBy: 0,
    expected: [{ cancelled: true }],
  },
])("a sheet $name", async ({ scrolledBy, expected }) => {
  await show(Sheet);
  // Found by its computed style, since the scrolling element has no role or name to ask for.
  const scroller = [...dialog.element().querySelectorAll("*")].find(
    (element) => getComputedStyle(element).overflowY === "auto",
  );
  if (!scroller) throw new Error("The sheet does not scroll");
  scroller.scrollTop = scrolledBy;
  const { release } = await drag([400, 200], [400, 590]);
  await release();
  await arrive();
  await expect.poll(() => results).toEqual(expected);
  // Also makes sure that the finger did scroll the content, and was not simply ignored.
  if (scrolledBy > 0) await expect.poll(() => scroller.scrollTop).toBeLessThan(scrolledBy);
});

test("a flick closes a sheet, of which the page hears one move", async () => {
  await show(Sheet);
  const { top } = panelBox();
  const frame = window.frameElement?.getBoundingClientRect() ?? { x: 0, y: 0 };
  // The protocol takes seconds, and Date.now gives milliseconds. With its own times the flick has
  // the same speed on a slow machine: 80 pixels in 0.03 seconds.
  const begin = Date.now() / 1000;
  for (const [type, way, time] of [
    ["touchStart", 0, 0],
    ["touchMove", 80, 0.03],
    ["touchEnd", null, 0.04],
  ] as const) {
    // Starts 20 pixels below the upper edge of the sheet. The end of a touch carries no points,
    // hence the empty list.
    const touchPoints = way === null ? [] : [{ x: frame.x + 300, y: frame.y + top + 20 + way }];
    await cdp().send("Input.dispatchTouchEvent", { type, touchPoints, timestamp: begin + time });
  }
  await arrive();
  await expect.poll(() => results).toEqual([{ cancelled: true }]);
});

test("what is brought back on its way out has not closed", async () => {
  const onClose = vi.fn<() => void>();
  const Form = () => {
    useUnsaved(true, async () => false);
    return <Drawer.Header title="Pop-up" />;
  };
  // flushSync has the new value drawn before the next line runs, so the changes of visible are not
  // merged into one.
  const draw = (visible: boolean) =>
    flushSync(() =>
      root.render(
        <PromisePortal.Provider>
          {/* Still on its way when a busy machine looks at it. */}
          <Drawer visible={visible} onClose={onClose} closeAnimationDuration={60_000}>
            <Form />
          </Drawer>
        </PromisePortal.Provider>,
      ),
    );
  draw(true);
  await expect.element(dialog).toBeVisible();
  await arrive();
  await userEvent.keyboard("{Escape}");
  draw(false);
  // Without this wait the panel could be called back before it had started to leave, and the test
  // would show nothing. The minute given to closing keeps it on its way.
  await expect.poll(() => document.getAnimations().length).toBeGreaterThan(0);
  draw(true);
  await arrive();
  expect(onClose).not.toHaveBeenCalled();
  // The counterpart: left to finish its way out, the panel does report its closing, and just once.
  draw(false);
  await arrive();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(onClose).toHaveBeenCalledOnce();
});

test("a drawer takes the time that its screen gives it", async () => {
  root.render(
    <PromisePortal.Provider>
      <Drawer visible accessibilityLabel="Slow" openAnimationDuration={9000}>
        <Text>Slow</Text>
      </Drawer>
    </PromisePortal.Provider>,
  );
  const durations = () => document.getAnimations().map(({ effect }) => effect?.getTiming().duration);
  // Polled, as the animation starts only after drawing. Other things may move at the same time, so
  // it is enough that one of them takes 9000 milliseconds.
  await expect.poll(durations).toContain(9000);
});
