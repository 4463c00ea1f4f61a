import { useLayoutEffect, useState } from "react";
import { flushSync } from "react-dom";
import { View } from "react-native";
import { beforeEach, expect, test, vi } from "vitest";
import { cdp, page, userEvent } from "vitest/browser";
import { clock } from "../platform/clock";
import { emptyPlace } from "../testing/place";
import { ActionMenu } from "./ActionMenu";
import { Button } from "./Button";
import { Chip } from "./Chip";
import { PromoButton } from "./PromoButton";
import { RadioButtons } from "./RadioButtons";
import { SegmentedButtonGroup } from "./SegmentedButtonGroup";
import { SpecialSelectGroup } from "./SpecialSelectGroup";
import { Text } from "./Text";
import { TextInput } from "./TextInput";
import { Touchable } from "./Touchable";

const onPress = vi.fn<() => void>();
const onValueChange = vi.fn<(value: string) => void>();
const root = emptyPlace();

beforeEach(() => {
  vi.clearAllMocks();
});

test.each([
  {
    name: "a busy button",
    control: (
      <Button loading onPress={onPress}>
        Go
      </Button>
    ),
    presses: 1,
  },
  {
    name: "a disabled button",
    control: (
      <Button disabled onPress={onPress}>
        Go
      </Button>
    ),
    presses: 0,
  },
  {
    name: "a selected chip",
    control: (
      <Chip selected onPress={onPress}>
        Go
      </Chip>
    ),
    presses: 0,
  },
  {
    name: "a selected chip that reopens its chooser",
    control: (
      <Chip selected allowPressWhenSelected onPress={onPress}>
        Go
      </Chip>
    ),
    presses: 1,
  },
])("$name hears of $presses presses", async ({ control, presses }) => {
  flushSync(() => root.render(control));
  await page.getByRole("button", { name: "Go" }).click({ force: true });
  expect(onPress).toHaveBeenCalledTimes(presses);
});

test("buttons that share a narrow row never break a word", () => {
  const word = "Отклонить";
  const share = { flex: 1 };
  flushSync(() =>
    root.render(
      <View style={{ width: 200, flexDirection: "row" }}>
        <Button icon="close" style={share}>
          {word}
        </Button>
        <PromoButton label={word} leftIconName="close" style={share} />
        <SegmentedButtonGroup buttons={[{ label: word, onPress }]} containerStyle={share} />
      </View>,
    ),
  );
  const labels = page.getByText(word, { exact: true }).elements();
  const heights = labels.map((label) => label.getBoundingClientRect().height);
  expect(heights).toEqual([24, 24, 24]);
});

test("joined buttons that don't fit beside each other stay on the screen", () => {
  const buttons = ["Должность", "Сотрудник", "Одобрено"].map((label) => ({ label, onPress }));
  flushSync(() =>
    root.render(
      <View style={{ width: 200 }}>
        <SegmentedButtonGroup buttons={buttons} />
      </View>,
    ),
  );
  const edgeOf = (element: Element) => element.getBoundingClientRect().right;
  const edge = edgeOf(page.getByRole("group").element());
  expect(
    page
      .getByRole("button")
      .elements()
      .map(edgeOf)
      .filter((right) => right > edge),
  ).toEqual([]);
});

test("a button that is enabled again takes the next press, however soon it comes", () => {
  const go = page.getByRole("button", { name: "Go" });
  const Finger = () => {
    useLayoutEffect(() => (go.element() as HTMLElement).click());
    return null;
  };
  for (const disabled of [true, false])
    flushSync(() =>
      root.render(
        <>
          <Button disabled={disabled} onPress={onPress}>
            Go
          </Button>
          <Finger />
        </>,
      ),
    );
  expect(onPress).toHaveBeenCalledOnce();
});

test("a button that was pressed by keyboard has the focus again when its work is done", async () => {
  const go = page.getByRole("button", { name: "Go" });
  const draw = (disabled: boolean) =>
    root.render(
      <Button disabled={disabled} onPress={() => draw(true)}>
        Go
      </Button>,
    );
  flushSync(() => draw(false));
  await userEvent.tab();
  await userEvent.keyboard("{Enter}");
  await expect.element(go).toBeDisabled();
  await expect.element(go).not.toHaveFocus();
  draw(false);
  await expect.element(go).toHaveFocus();
});

test("the focus goes on beside a button that is gone after it was pressed", async () => {
  const timers = vi.spyOn(clock, "setTimeout");
  const Row = () => {
    const [isSet, setIsSet] = useState(true);
    return (
      <>
        <Button>Save</Button>
        <div>
          <Button>Due</Button>
          {isSet && <Button onPress={() => setIsSet(false)}>Clear</Button>}
        </div>
      </>
    );
  };
  root.render(<Row />);
  const clear = page.getByRole("button", { name: "Clear" });
  await clear.click();
  await expect.element(clear).not.toBeInTheDocument();
  timers.mock.lastCall?.[0]();
  expect(document.activeElement).toBe(page.getByRole("button", { name: "Due" }).element());
});

test("a radio button reports only a new choice, by keyboard too, and an option may hear of its own", async () => {
  const data = [
    { value: "a", label: "First" },
    { value: "b", label: "Second" },
    { value: "c", label: "Third", onValueChange: onPress },
  ];
  flushSync(() =>
    root.render(
      <RadioButtons accessibilityLabel="Choice" data={data} value="a" onValueChange={onValueChange} />,
    ),
  );
  for (const { label } of data) await page.getByRole("radio", { name: label }).click();
  expect(onValueChange.mock.calls).toEqual([["b"]]);
  expect(onPress).toHaveBeenCalledOnce();

  // The arrows only lead to a choice.
  await userEvent.keyboard("{ArrowDown}{ArrowDown}");
  await expect.element(page.getByRole("radio", { name: "Second" })).toHaveFocus();
  expect(onValueChange).toHaveBeenCalledOnce();
  await userEvent.keyboard(" ");
  expect(onValueChange).toHaveBeenCalledTimes(2);
});

test("a special select chooses the only item by itself, and keeps its choice when the value is emptied", async () => {
  const draw = (value: string, labels: readonly string[]) =>
    flushSync(() =>
      root.render(
        <SpecialSelectGroup
          key={labels.length}
          accessibilityLabel="Use"
          items={labels.map((label) => ({ value: label, label }))}
          value={value}
          onValueChange={onValueChange}
        />,
      ),
    );
  draw("", ["Only"]);
  await expect.element(page.getByRole("radio", { name: "Only" })).toBeChecked();
  expect(onValueChange.mock.calls).toEqual([["Only"]]);

  draw("One", ["One", "Two"]);
  await page.getByRole("radio", { name: "Two" }).click();
  draw("", ["One", "Two"]);
  await expect.element(page.getByRole("radio", { name: "Two" })).toBeChecked();
});

test("an action menu tells what was chosen by its id, and closes by itself or with Escape", async () => {
  const onAction = vi.fn<(id: number) => void>();
  const actions = [
    { id: 0, icon: "plus", label: "Add" },
    { id: 1, icon: "delete", label: "Remove" },
  ] as const;
  flushSync(() =>
    root.render(
      <div style={{ display: "flex", height: 300 }}>
        <ActionMenu actions={actions} onPress={onAction} />
      </div>,
    ),
  );
  const add = page.getByRole("button", { name: "Add" });
  await page.getByRole("button", { name: "Open menu" }).click();
  await add.click();
  expect(onAction.mock.calls).toEqual([[0]]);
  await expect.element(add).not.toBeInTheDocument();

  await page.getByRole("button", { name: "Open menu" }).click();
  await expect.element(add).toBeVisible();
  await userEvent.keyboard("{Escape}");
  await expect.element(add).not.toBeInTheDocument();
});

test("a field for a number takes the digits of a Japanese keyboard once, while it still composes them", async () => {
  const onChangeText = vi.fn<(text: string) => void>();
  const Field = () => {
    const [text, setText] = useState("");
    onChangeText.mockImplementation(setText);
    return <TextInput label="Days" inputMode="numeric" value={text} onChangeText={onChangeText} />;
  };
  root.render(<Field />);
  await page.getByRole("textbox").click();
  for (const text of ["１", "１２", "１２３"])
    await cdp().send("Input.imeSetComposition", {
      text,
      selectionStart: text.length,
      selectionEnd: text.length,
    });
  await cdp().send("Input.insertText", { text: "１２３" });
  await expect.element(page.getByRole("textbox")).toHaveValue("１２３");
  expect(onChangeText).toHaveBeenLastCalledWith("123");
});

test("a finger that is held on a control selects no word, which would end the press; fields there go on as ever", async () => {
  flushSync(() =>
    root.render(
      <Touchable onLongPress={onPress}>
        <Text>Soup</Text>
        <TextInput label="Count" defaultValue="12" />
      </Touchable>,
    ),
  );
  const emulate = (enabled: boolean) =>
    cdp().send("Emulation.setEmitTouchEventsForMouse", { enabled, configuration: "mobile" });
  await emulate(true);
  const frame = window.frameElement?.getBoundingClientRect() ?? { x: 0, y: 0 };
  const { x, y } = page.getByText("Soup").element().getBoundingClientRect();
  // No answer comes while a mouse stands for a finger.
  const touch = (type: "mousePressed" | "mouseReleased") =>
    void cdp().send("Input.dispatchMouseEvent", {
      type,
      x: frame.x + x + 10,
      y: frame.y + y + 10,
      button: "left",
      clickCount: 1,
    });
  const isHeld = new Promise((resolve) =>
    window.addEventListener("contextmenu", resolve, { capture: true, once: true }),
  );
  touch("mousePressed");
  await isHeld;
  const selected = String(getSelection());
  touch("mouseReleased");
  await emulate(false);
  expect(selected).toBe("");

  await page.getByRole("textbox", { name: "Count" }).dblClick();
  expect(String(getSelection())).toBe("12");
});
