/*
 * Drives the router in a real browser with three small screens, to see what stays mounted, what
 * rests and where focus goes. `useAwake` records whose effects are running, which tells a covered
 * screen from a visible one although both keep their state. The text fields show whether a screen
 * survived, since a screen mounted anew would have them empty.
 */
import { useEffect } from "react";
import { Text, TextInput, View } from "react-native";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { useParams } from "../../router";
import { drawScreen } from "../../testing/screen";
import { EXTERNAL_ROOT_PATH } from "../paths";
import { AnimatedRouter } from "./AnimatedRouter";
import { AnimationStyle } from "./moves";
import type { ScheduleRoute } from "./openScreens";
import { SlidingContent } from "./SlidingContent";
import { useAnimatedRouter } from "./useAnimatedRouter";

let awake: string[] = [];
/** Notes a component while its effects run. */
const useAwake = (name: string) =>
  useEffect(() => {
    awake.push(name);
    // The cleanup also runs when a covered screen is hidden without being unmounted, so its name
    // leaves the list while its fields keep their text.
    return () => void (awake = awake.filter((other) => other !== name));
  }, [name]);

const Button = ({ name, onPress }: { readonly name: string; readonly onPress: () => void }) => (
  <button type="button" onClick={onPress}>
    {name}
  </button>
);

const Start = () => {
  const { pushRight } = useAnimatedRouter();
  useAwake("start");
  return (
    <View>
      <TextInput aria-label="Note" />
      <Button name="Open" onPress={() => pushRight("/shift/1", { state: { from: "start" } })} />
    </View>
  );
};

const Shift = () => {
  const { location, goBackLeft, pushRight, pushLeft } = useAnimatedRouter();
  const { id = "" } = useParams<"id">();
  // Next and Previous pass this style, and the test of them expects the same `Shift` screen to
  // stay, with only `SlidingContent` moving.
  const animationStyle = AnimationStyle.SUBTLE_SLIDE;
  useAwake("shift");
  return (
    <View style={{ flex: 1 }}>
      <Text>{`State ${JSON.stringify(location.state)}`}</Text>
      <TextInput aria-label="Reason" />
      <Button name="Back" onPress={goBackLeft} />
      <Button name="Next" onPress={() => pushRight(`/shift/${Number(id) + 1}`, { animationStyle })} />
      <Button name="Previous" onPress={() => pushLeft(`/shift/${Number(id) - 1}`, { animationStyle })} />
      <SlidingContent id={id}>{(shown) => <Text>{`Shift ${shown}`}</Text>}</SlidingContent>
    </View>
  );
};

const Broken = () => {
  throw new Error("No such shift");
};

/**
 * Order matters: "/shift/13" also fits "/shift/:id", and the root path is the beginning of both,
 * so the most specific comes first.
 */
const ROUTES: readonly ScheduleRoute[] = [
  { path: `${EXTERNAL_ROOT_PATH}/shift/13`, component: Broken },
  { path: `${EXTERNAL_ROOT_PATH}/shift/:id`, component: Shift },
  { path: EXTERNAL_ROOT_PATH, component: Start, isFrame: true },
];

const open = (path = "") => {
  // The list belongs to the module, so names left over from the test before have to go.
  awake = [];
  const screen = drawScreen(<AnimatedRouter routes={ROUTES} />, {
    path: EXTERNAL_ROOT_PATH + path,
  });
  // The router looks up the way by its owner, so somebody has to be signed in.
  screen.signIn();
  return screen;
};
const button = (name: string) => page.getByRole("button", { name });
/**
 * Fields of a covered screen are still in the document but hidden, and a search by role passes
 * over those unless told otherwise.
 */
const field = (name: string) => page.getByRole("textbox", { name, includeHidden: true });

test("a screen below another rests, and comes back with what it held", async () => {
  open();
  await field("Note").fill("Bring the keys");
  await button("Open").click();
  await expect.element(page.getByText('State {"from":"start"}')).toBeVisible();
  // Polled, because the lower screen stays visible until the new one has finished sliding in, and
  // its effects stop only then.
  await expect.poll(() => awake).toEqual(["shift"]);
  await expect.element(field("Note")).not.toBeVisible();
  await button("Back").click();
  await expect.poll(() => awake).toEqual(["start"]);
  // The screen that was left is removed, not hidden, once it has slid away.
  await expect.element(field("Reason")).not.toBeInTheDocument();
  await expect.element(field("Note")).toHaveValue("Bring the keys");
  await expect.element(button("Open")).toHaveFocus();
});

test("from one shift to the next only the content moves", async () => {
  const { store } = open("/shift/1");
  await field("Reason").fill("Doctor");
  await button("Next").click();
  await expect.element(page.getByText("Shift 2")).toBeVisible();
  await expect.element(page.getByText("Shift 1")).not.toBeVisible();
  await button("Previous").click();
  // `last()` settles on one element in case the text is there twice, where the expectation would
  // otherwise fail.
  await expect.element(page.getByText("Shift 1").last()).toBeVisible();
  await expect.element(page.getByText("Shift 2")).not.toBeVisible();
  // The reason was typed at shift 1 and has outlasted two changes of path, so the screen was never
  // mounted anew.
  await expect.element(field("Reason")).toHaveValue("Doctor");
  await button("Back").click();
  await expect.element(button("Open")).toBeVisible();
  await expect.element(field("Reason")).not.toBeInTheDocument();
  // Neither the steps between the shifts nor the shift itself are left on the way, just the start.
  expect(store.history.way).toHaveLength(1);
});

test("a screen that cannot be drawn leads back to the one below, which has what was typed there", async () => {
  const { store } = open();
  await field("Note").fill("Bring the keys");
  store.history.push(`${EXTERNAL_ROOT_PATH}/shift/13`);
  await expect.element(page.getByText("No such shift")).toBeVisible();
  // The broken screen has another below it, so its error boundary goes back instead of drawing it
  // again, which would throw once more.
  await button("Try again").click();
  await expect.element(field("Note")).toBeVisible();
  await expect.element(field("Note")).toHaveValue("Bring the keys");
});
