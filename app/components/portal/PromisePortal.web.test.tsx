/*
 * Shows pop-ups in a real browser page and checks what callers, keyboard and people at the device
 * get from them. Before each test a provider with Screen goes into the shared root; a test that
 * needs another start renders into the same root again. The outermost provider draws the entries
 * of the root host, so pop-ups opened through PromisePortal and those opened by a component's hook
 * land in one stack. Setting personId plays signing in and out, and promises, focus and role
 * queries tell what became of each pop-up. Role queries pass over what is inert, hidden or
 * waiting, so "not in the document" often means out of reach, with the state still kept.
 */
import { useState } from "react";
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { setContextInfo } from "../../core/context";
import { setTranslationTable, t } from "../../core/translator";
import { createUnsaved, lazyScreen, mayLoseAll } from "../../router";
import { emptyPlace } from "../../testing/place";
import { Button } from "../Button";
import { DialogBox } from "../DialogBox";
import { shownSnackbar } from "../snackbar/SnackbarManager";
import { Heading, Text } from "../Text";
import { useKeptOpen, useUnsaved } from "../useUnsaved";
import type { PopupProps, PortalResult } from "./host";
import { Layer } from "./Layer";
import { leavePopups } from "./leavePopups";
import { Portal } from "./Portal";
import { PromisePortal, useIsForAll, usePromisePortal } from "./PromisePortal";

/**
 * Its one button answers more than once on purpose, so a test can tell which answer counts.
 */
const Question = ({ text, cancel, complete }: PopupProps<string> & { readonly text: string }) => (
  <DialogBox title={text} close={cancel}>
    <Button
      onPress={() => {
        // The promise has to settle with this value. The second complete and the cancel after it
        // come too late and must change nothing.
        complete("first");
        complete("second");
        cancel();
      }}
    >
      Answer
    </Button>
  </DialogBox>
);

/**
 * Holds results in the order in which pop-ups end, which need not be the order in which they were
 * opened.
 */
let results: PortalResult<string>[];
/**
 * Some tests below make a pop-up fail on purpose. The empty handler is there for the errors that a
 * boundary catches, which React would otherwise log.
 */
const root = emptyPlace({ onCaughtError: () => {} });

/**
 * The usual start of a test: one button to ask a question, and one that asks two and closes both
 * within a single press.
 */
const Screen = () => {
  const { showPortalAsync, closeUntouched } = usePromisePortal();
  // JavaScript looks up results.push before it waits for the argument. An answer that comes after
  // beforeEach has set a new array therefore goes into the old one and cannot disturb the next
  // test.
  const ask = async () => results.push(await showPortalAsync(Question, { text: "Submit?" }));
  return (
    <>
      <Button onPress={ask}>Ask</Button>
      <Button
        onPress={() => {
          // Neither call is awaited, so both questions are still open when closeUntouched runs in
          // the same press.
          void ask();
          void ask();
          closeUntouched();
        }}
      >
        Ask twice and close
      </Button>
    </>
  );
};

beforeEach(() => {
  results = [];
  // With no provider around it, this one uses the root host. That is why
  // PromisePortal.showPortalAsync works in these tests without any component.
  root.render(
    <PromisePortal.Provider>
      <Screen />
    </PromisePortal.Provider>,
  );
});

test("gives the first answer of a pop-up and takes it away", async () => {
  // Names match by part unless exact is set, and "Ask" is also the start of "Ask twice and close".
  await page.getByRole("button", { name: "Ask", exact: true }).click();
  await page.getByRole("button", { name: "Answer" }).click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // One entry, not three: the calls after the first complete neither replaced the answer nor added
  // another.
  expect(results).toEqual([{ cancelled: false, data: "first" }]);
});

test("keeps the keyboard in the pop-up, and gives it back when Escape cancels", async () => {
  const ask = page.getByRole("button", { name: "Ask", exact: true });
  await ask.click();
  // Waits until the dialog itself has the focus. Tabs pressed earlier would start from the button
  // behind it.
  await expect.element(page.getByRole("dialog", { name: "Submit?" })).toHaveFocus();
  const dialog = page.getByRole("dialog").element();
  // More than one press, so the focus also has to stay inside after it has left its first stop.
  for (let presses = 0; presses < 2; presses += 1) {
    await userEvent.tab();
    expect(dialog.contains(document.activeElement)).toBe(true);
  }
  await userEvent.keyboard("{Escape}");
  await expect.element(ask).toHaveFocus();
  expect(results).toEqual([{ cancelled: true }]);
});

// The cases differ in when the pop-up opens. In the second one load waits until the disabled
// button has lost the focus to the body, so at opening there is no focused button left to
// remember.
test.each([
  ["at once", () => Promise.resolve()],
  ["when the button has lost the focus", () => expect.poll(() => document.activeElement).toBe(document.body)],
])(
  "the focus returns to the title from a pop-up whose button is still busy, opened %s",
  async (_when, load) => {
    const Save = () => {
      const { showPortalAsync } = usePromisePortal();
      const [isBusy, setIsBusy] = useState(false);
      const save = async () => {
        // Nothing sets this back to false. The button is still disabled when the pop-up closes and
        // cannot take the focus, which has to go to the heading instead.
        setIsBusy(true);
        await load();
        await showPortalAsync(Question, { text: "Submit?" });
      };
      return (
        <main>
          <Heading>Lists</Heading>
          <Button disabled={isBusy} onPress={save}>
            Save
          </Button>
        </main>
      );
    };
    root.render(
      <PromisePortal.Provider>
        <Save />
      </PromisePortal.Provider>,
    );
    await page.getByRole("button", { name: "Save" }).click();
    await expect.element(page.getByRole("dialog")).toHaveFocus();
    await userEvent.keyboard("{Escape}");
    await expect.element(page.getByRole("heading", { name: "Lists" })).toHaveFocus();
  },
);

// Three pop-ups take part: Locations opens Details, which closes itself and opens the question.
// The button that led to the question is gone when that closes, so the focus belongs to Locations,
// the one still open.
test("the focus returns to the pop-up that is still open when the one above it has led to another", async () => {
  const Details = ({ cancel }: PopupProps) => {
    const { showPortal } = usePromisePortal();
    const goOn = () => {
      // The order matters here: Details is cancelled first, so the question opens while the pop-up
      // it came from is already on its way out.
      cancel();
      showPortal(Question, { text: "Submit?" });
    };
    return (
      <DialogBox title="Details">
        <Button onPress={goOn}>Go on</Button>
      </DialogBox>
    );
  };
  const Locations = () => {
    // Inside a pop-up the hook finds the host that shows it, so Details becomes a neighbour above
    // Locations in the same stack, not a child of it.
    const { showPortal } = usePromisePortal();
    return (
      <DialogBox title="Locations">
        <Button onPress={() => showPortal(Details)}>Show details</Button>
      </DialogBox>
    );
  };
  const Start = () => {
    const { showPortal } = usePromisePortal();
    return <Button onPress={() => showPortal(Locations)}>Start</Button>;
  };
  root.render(
    <PromisePortal.Provider>
      <Start />
    </PromisePortal.Provider>,
  );
  for (const name of ["Start", "Show details", "Go on"]) await page.getByRole("button", { name }).click();
  // Escape must not be pressed before the question has the focus, or it could reach another
  // pop-up.
  await expect.element(page.getByRole("dialog", { name: "Submit?" })).toHaveFocus();
  await userEvent.keyboard("{Escape}");
  await expect.element(page.getByRole("dialog", { name: "Locations" })).toHaveFocus();
});

test("tells everybody who waits when all pop-ups are closed", async () => {
  await page.getByRole("button", { name: "Ask twice and close" }).click();
  // Two equal results, one for each caller: closing all pop-ups leaves no promise pending.
  await expect.poll(() => results).toEqual([{ cancelled: true }, { cancelled: true }]);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a pop-up that stays speaks the language of whoever has signed in at it", async () => {
  // The title is read from the table while drawing, and the input keeps its own value. A new title
  // with the old value thus shows that the pop-up was drawn again without being mounted anew.
  const Reader = ({ cancel }: PopupProps) => (
    <DialogBox title={t("Language")} close={cancel}>
      <input aria-label="Name" />
    </DialogBox>
  );
  void PromisePortal.showPortalAsync(Reader);
  await page.getByRole("textbox").fill("Ana");
  // Registered before the German table is set, so the English one comes back even if an
  // expectation below fails.
  onTestFinished(() => setTranslationTable("en", {}));
  setTranslationTable("de", { Language: "Sprache" });
  await expect.element(page.getByRole("dialog", { name: "Sprache" })).toBeVisible();
  await expect.element(page.getByRole("textbox")).toHaveValue("Ana");
});

test("draws what a screen holds above all of it, with its state", async () => {
  // The count lives in the screen, while the button is drawn by the host. A press changes the
  // state here, and Portal hands the host the new element after that render.
  const Counting = () => {
    const [count, setCount] = useState(0);
    return (
      <Portal>
        <DialogBox title="Above">
          <Button onPress={() => setCount(count + 1)}>{`Pressed ${count}`}</Button>
        </DialogBox>
      </Portal>
    );
  };
  root.render(
    <PromisePortal.Provider>
      <Screen />
      <Counting />
    </PromisePortal.Provider>,
  );
  await page.getByRole("button", { name: "Pressed 0" }).click();
  await expect.element(page.getByRole("button", { name: "Pressed 1" })).toBeVisible();
  // Screen is still mounted. The provider has made it inert and hidden from screen readers because
  // something is raised above it, so the role query does not find it.
  await expect.element(page.getByRole("button", { name: "Ask", exact: true })).not.toBeInTheDocument();
  // Without Counting its Portal unmounts and takes the raised dialog away, which brings the Ask
  // button back into reach.
  root.render(
    <PromisePortal.Provider>
      <Screen />
    </PromisePortal.Provider>,
  );
  await page.getByRole("button", { name: "Ask", exact: true }).click();
  await expect.element(page.getByRole("dialog", { name: "Submit?" })).toBeVisible();
});

/**
 * Has nothing to keep it open: neither an entry nor a claim to be for all. Signing out closes it.
 */
const Plain = ({ cancel }: PopupProps) => (
  <DialogBox title="Pop-up" close={cancel}>
    <Text>Soup</Text>
  </DialogBox>
);
/**
 * Looks the same as Plain, so that useIsForAll is the only difference between a pop-up that closes
 * at signing out and one that stays.
 */
const News = ({ cancel }: PopupProps) => {
  useIsForAll();
  return (
    <DialogBox title="Pop-up" close={cancel}>
      <Text>Soup</Text>
    </DialogBox>
  );
};
const Form = ({ cancel }: PopupProps) => {
  const [text, setText] = useState("");
  // Counts as unsaved only while there is text. Emptying the field makes the form one that closes
  // without a question again, which several tests use.
  useUnsaved(text !== "");
  return (
    <DialogBox title="Pop-up" close={cancel}>
      <input aria-label="Text" value={text} onChange={(event) => setText(event.target.value)} />
    </DialogBox>
  );
};

test.each([
  { name: "closes", Popup: Plain, typed: "", stays: false },
  { name: "closes while nothing is entered", Popup: Form, typed: "", stays: false },
  { name: "stays when it is for all", Popup: News, typed: "", stays: true },
])("a pop-up $name when its person is signed out", async ({ Popup, stays }) => {
  // Somebody is signed in before the pop-up opens, so that the change to null below is a real
  // signing out.
  setContextInfo({ personId: "ana" });
  const ended = vi.fn();
  void PromisePortal.showPortalAsync(Popup).then(ended);
  const dialog = page.getByRole("dialog", { name: "Pop-up" });
  await expect.element(dialog).toBeVisible();
  setContextInfo({ personId: null });
  if (stays) {
    await expect.element(dialog).toBeVisible();
    // Being visible is not enough: whoever opened the pop-up must also still be waiting for its
    // answer.
    expect(ended).not.toHaveBeenCalled();
  } else {
    await expect.element(dialog).not.toBeInTheDocument();
    expect(ended).toHaveBeenCalledWith({ cancelled: true });
  }
});

/** What people may drop without a question, such as a number for a checklist. */
const Pad = ({ cancel }: PopupProps) => {
  const [text, setText] = useState("");
  // The same condition as in Form with the other hook. Such text also waits for its person after
  // signing out, but Escape drops it at once; only leaving for another screen or a restart asks
  // about it.
  useKeptOpen(text !== "");
  return (
    <DialogBox title="Pop-up" close={cancel}>
      <input aria-label="Text" value={text} onChange={(event) => setText(event.target.value)} />
    </DialogBox>
  );
};

/** With the form in something that it raises itself. */
const Raising = (props: PopupProps) => (
  <Portal>
    <Form {...props} />
  </Portal>
);

// The number is how many questions the last Escape should bring. Form asks once, also when it is
// raised by a Portal in the pop-up, and the pad does not ask.
test.each([
  ["in a pop-up", Form, 1],
  ["above it", Raising, 1],
  ["on a pad", Pad, 0],
])("what somebody has typed %s waits for them, and is not there for others", async (_where, Popup, asks) => {
  setContextInfo({ personId: "ana" });
  const ended = vi.fn();
  void PromisePortal.showPortalAsync(Popup).then(ended);
  const field = page.getByRole("textbox", { name: "Text" });
  await field.fill("Soup");

  setContextInfo({ personId: null });
  // The pop-up is only out of reach. That its text is there again further down shows that it
  // stayed mounted.
  await expect.element(field).not.toBeInTheDocument();
  setContextInfo({ personId: "ben" });
  await page.getByRole("button", { name: "Ask", exact: true }).click();
  await expect.element(page.getByRole("dialog", { name: "Submit?" })).toHaveFocus();
  // The first Escape cancels the question that ben opened. The second finds nothing of his, and
  // must not reach the waiting pop-up of ana.
  await userEvent.keyboard("{Escape}{Escape}");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();

  setContextInfo({ personId: "ana" });
  await expect.element(field).toHaveValue("Soup");
  // Her promise has stayed pending through the whole visit of ben, including his second Escape.
  expect(ended).not.toHaveBeenCalled();
  await userEvent.keyboard("{Escape}");
  await expect.poll(() => page.getByRole("button", { name: "Discard" }).elements()).toHaveLength(asks);
  // Either a question or an end: with asks 1 the pop-up is still open and ended has 0 calls, with
  // asks 0 it has closed and ended has 1.
  expect(ended).toHaveBeenCalledTimes(1 - asks);
});

test("others are told whose entry a restart would lose", async () => {
  // The question shows a name, so the person is given here along with the id.
  setContextInfo({ personId: "ana", person: { firstName: "Ana", lastName: "Ruiz" } });
  PromisePortal.showPortal(Pad);
  const field = page.getByRole("textbox", { name: "Text" });
  await field.fill("Soup");
  // The person is cleared too. The name in the question below must therefore have been kept from
  // the time when she was signed in.
  setContextInfo({ personId: null, person: null });
  await expect.element(field).not.toBeInTheDocument();
  // Not awaited yet, since the promise settles only after the question has been answered further
  // down.
  const mayRestart = mayLoseAll();
  await expect.element(page.getByText("Ana Ruiz has not saved it.")).toBeVisible();
  await page.getByRole("button", { name: "Cancel" }).click();
  expect(await mayRestart).toBe(false);
});

// A second tap with the same pop-up and the same title is dropped, although its function and its
// signal are new objects. Another title makes it another pop-up.
test("whoever taps again while the code of a pop-up comes gets it once", async () => {
  interface Props extends PopupProps {
    readonly title: string;
    readonly choose: () => void;
    readonly isOver: AbortSignal;
  }
  const Menu = ({ title, cancel }: Props) => (
    <DialogBox title={title} close={cancel}>
      <Text>Everything</Text>
    </DialogBox>
  );
  // Each call creates a new function and a new signal, so comparing all props by identity would
  // take two equal taps for different ones.
  const tap = (title: string) =>
    PromisePortal.showPortalAsync(Menu, { title, choose: () => {}, isOver: new AbortController().signal });
  void tap("Locations");
  // The second tap is told at once that it was cancelled, while the first pop-up stays open.
  await expect(tap("Locations")).resolves.toEqual({ cancelled: true });
  void tap("Printers");
  // Locations and Printers make two. They are counted by selector because a role query would leave
  // out the lower one, which is hidden from screen readers.
  await expect.poll(() => document.querySelectorAll("[role=dialog]")).toHaveLength(2);
});

test("a pop-up whose code does not come takes nothing else away, and opens with the next tap", async () => {
  const load = vi.fn(async () => ({ default: Plain }));
  // Only the first load fails; the next one yields Plain.
  load.mockRejectedValueOnce(new Error("No network"));
  const Late = lazyScreen(load);
  await expect(PromisePortal.showPortalAsync(Late)).resolves.toEqual({ cancelled: true });
  expect(shownSnackbar.get()?.message).toBe("This could not be opened. Please try again.");
  await expect.element(page.getByRole("button", { name: "Ask", exact: true })).toBeVisible();
  // Works only if the failed load is not kept: the second opening has to call load again.
  PromisePortal.showPortal(Late);
  await expect.element(page.getByRole("dialog", { name: "Pop-up" })).toBeVisible();
});

test("a pop-up that breaks later says that what was entered in it is lost", async () => {
  const Breaking = () => {
    // The error comes while drawing, on the second letter, when the first has already made the
    // pop-up one with an unsaved entry.
    const [text, setText] = useState("");
    useUnsaved(text !== "");
    if (text === "no") throw new Error("Broken");
    return <input aria-label="Text" value={text} onChange={({ target }) => setText(target.value)} />;
  };
  const result = PromisePortal.showPortalAsync(Breaking);
  // Typed letter by letter: "n" is drawn and counts as entered, then "no" breaks the pop-up.
  // Filling in both letters at once would break it before anything had been reported as unsaved.
  await userEvent.type(page.getByRole("textbox", { name: "Text" }), "no");
  await expect(result).resolves.toEqual({ cancelled: true });
  expect(shownSnackbar.get()?.message).toBe("Something went wrong. What you had entered there is lost.");
});

test("whoever signs in with a tap that opens what they had begun gets it once", async () => {
  setContextInfo({ personId: "ana" });
  PromisePortal.showPortal(Form);
  const field = page.getByRole("textbox", { name: "Text" });
  await field.fill("Soup");
  setContextInfo({ personId: null });
  await expect.element(field).not.toBeInTheDocument();
  setContextInfo({ personId: "ana" });
  // Opening the same form right after signing in gives way to the one that had been waiting, and
  // this caller gets a cancelled result.
  await expect(PromisePortal.showPortalAsync(Form)).resolves.toEqual({ cancelled: true });
  // A second form would lie above the first with an empty field, so the text shows that there is
  // just the old one.
  await expect.element(field).toHaveValue("Soup");
});

test("the browser asks before what is entered is lost by loading the page anew, and only then", async () => {
  // dispatchEvent returns false when a listener has prevented a cancelable event, which is how a
  // page asks the browser for its question. The event is made by hand, so the page is not really
  // left.
  const isAsked = () => !dispatchEvent(new Event("beforeunload", { cancelable: true }));
  PromisePortal.showPortal(Form);
  const field = page.getByRole("textbox", { name: "Text" });
  await expect.element(field).toBeVisible();
  expect(isAsked()).toBe(false);
  await field.fill("Soup");
  await expect.poll(isAsked).toBe(true);
  // Emptying the field must also withdraw the browser's question, not only the one of the pop-up.
  await field.fill("");
  await expect.poll(isAsked).toBe(false);
});

// Signing out takes away the topmost question, but not the one below Shared: as long as Shared
// stays, so does what lies under it.
test("a pop-up stays below one that does, since it may need its answer, and goes when there is none", async () => {
  const Shared = (props: PopupProps) => {
    // Kept open and, through News, for all. Text on a pad is kept too but disappears for others;
    // this pop-up must remain visible to them.
    useKeptOpen(true);
    return <News {...props} />;
  };
  setContextInfo({ personId: "ana" });
  const ended = vi.fn();
  void PromisePortal.showPortalAsync(Question, { text: "Below" }).then(ended);
  PromisePortal.showPortal(Shared);
  PromisePortal.showPortal(Question, { text: "Above" });
  await expect.element(page.getByRole("dialog", { name: "Above" })).toBeVisible();
  setContextInfo({ personId: null });
  await expect.element(page.getByRole("dialog", { name: "Above" })).not.toBeInTheDocument();
  await expect.element(page.getByRole("dialog", { name: "Pop-up" })).toBeVisible();
  expect(ended).not.toHaveBeenCalled();
  setContextInfo({ personId: "ben" });
  // One Escape ends two pop-ups. It closes Shared, and with nothing left above it that stays, the
  // question at the bottom is cancelled as well.
  await userEvent.keyboard("{Escape}");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(ended).toHaveBeenCalledWith({ cancelled: true });
});

test("a pop-up stays while something is begun in one of its own, and otherwise closes with that one", async () => {
  const Rename = () => {
    const { showPortal } = usePromisePortal();
    return <Button onPress={() => showPortal(Form)}>Rename</Button>;
  };
  // Has a provider of its own, so Form opens in an inner host. That host was given the begin
  // function of the Settings entry, through which the outer one can learn that something has been
  // entered.
  const Settings = ({ cancel }: PopupProps) => (
    <DialogBox title="Settings" close={cancel}>
      <PromisePortal.Provider>
        <Rename />
      </PromisePortal.Provider>
    </DialogBox>
  );
  // Taken from the outer host when the button is pressed, so the test can close pop-ups later
  // without pressing anything on the covered screen.
  let closeUntouched = () => {};
  const Start = () => {
    const host = usePromisePortal();
    const open = () => {
      ({ closeUntouched } = host);
      host.showPortal(Settings);
    };
    return <Button onPress={open}>Settings</Button>;
  };
  root.render(
    <PromisePortal.Provider>
      <Start />
    </PromisePortal.Provider>,
  );
  for (const name of ["Settings", "Rename"]) await page.getByRole("button", { name }).click();
  const field = page.getByRole("textbox", { name: "Text" });
  await field.fill("Soup");
  // Form is in the inner host, but its text has to keep Settings open in the outer one too.
  closeUntouched();
  await expect.element(field).toHaveValue("Soup");
  await field.fill("");
  // Nothing is entered any more, so the same call now closes Settings together with the form in
  // it.
  closeUntouched();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test.each([
  ["typed in a form", Form],
  ["typed on a pad", Pad],
])("pop-ups make way for a screen from outside, after a question about what is %s", async (_what, Popup) => {
  const below = vi.fn();
  void PromisePortal.showPortalAsync(Question, { text: "Below" }).then(below);
  PromisePortal.showPortal(Popup);
  const field = page.getByRole("textbox", { name: "Text" });
  await field.fill("Soup");
  PromisePortal.showPortal(Question, { text: "Above" });
  const above = page.getByRole("dialog", { name: "Above" });
  await expect.element(above).toBeVisible();
  const open = vi.fn();
  // The first attempt is refused. Its screen must not open, and the pop-up on top gets the focus
  // back even though the text is in the one beneath it.
  leavePopups(createUnsaved(), () => open("a list"));
  await page.getByRole("button", { name: "Keep editing" }).click();
  await expect.element(above).toHaveFocus();

  leavePopups(createUnsaved(), () => open("a note"));
  await expect.element(page.getByRole("button", { name: "Discard" })).toBeVisible();
  // Comes while the question for "a note" is still unanswered. The later target replaces the
  // earlier one, so Discard opens "a shift" alone.
  leavePopups(createUnsaved(), () => open("a shift"));
  await page.getByRole("button", { name: "Discard" }).click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(below).toHaveBeenCalledWith({ cancelled: true });
  // Exactly one call: neither the refused target nor the replaced one is opened afterwards.
  expect(open.mock.calls).toEqual([["a shift"]]);
});

// Both ways out must lead to the same question, and Keep editing must leave them usable for a
// second try.
test.each([
  ["Escape", () => userEvent.keyboard("{Escape}")],
  ["Close", () => page.getByRole("button", { name: "Close" }).click()],
])("%s drops what somebody has entered only after a question", async (_way, close) => {
  const ended = vi.fn();
  void PromisePortal.showPortalAsync(Form).then(ended);
  const field = page.getByRole("textbox", { name: "Text" });
  await field.fill("Soup");
  await close();
  await page.getByRole("button", { name: "Keep editing" }).click();
  await expect.element(field).toHaveValue("Soup");
  await close();
  await page.getByRole("button", { name: "Discard" }).click();
  await expect.element(field).not.toBeInTheDocument();
  expect(ended).toHaveBeenCalledWith({ cancelled: true });
});

// The second case takes the browser's CloseWatcher away, so that Escape has to work without it.
// The first puts back the same class and changes nothing.
test.each([
  ["", CloseWatcher],
  [" in a browser without CloseWatcher", undefined],
])("Escape closes only the topmost pop-up, and none that stays%s", async (_where, watcher) => {
  vi.stubGlobal("CloseWatcher", watcher);
  // Registered before anything is opened, so later tests get the real CloseWatcher back even when
  // this one fails.
  onTestFinished(() => void vi.unstubAllGlobals());
  const Below = () => {
    const { showPortal } = usePromisePortal();
    // Given no close function, so it is a pop-up that stays, and the last Escape must leave it
    // alone.
    return (
      <DialogBox title="Below">
        <Button onPress={() => showPortal(Form)}>Write</Button>
      </DialogBox>
    );
  };
  PromisePortal.showPortal(Below);
  await page.getByRole("button", { name: "Write" }).click();
  const field = page.getByRole("textbox", { name: "Text" });
  await field.fill("Soup");
  await userEvent.keyboard("{Escape}");
  const question = page.getByRole("button", { name: "Keep editing" });
  await expect.element(question).toBeVisible();
  // Closes only the question, which counts as keeping the text: the form below it is still there
  // with its value.
  await userEvent.keyboard("{Escape}");
  await expect.element(question).not.toBeInTheDocument();
  await expect.element(field).toHaveValue("Soup");
  await field.fill("");
  await userEvent.keyboard("{Escape}");
  await expect.element(field).not.toBeInTheDocument();
  await userEvent.keyboard("{Escape}");
  await expect.element(page.getByRole("dialog", { name: "Below" })).toBeVisible();
});

test("a press beside a pop-up that stays leaves the keyboard in its field", async () => {
  PromisePortal.showPortal(() => (
    <Layer accessibilityLabel="Pop-up">
      <input aria-label="Text" style={{ position: "relative" }} />
    </Layer>
  ));
  const field = page.getByRole("textbox", { name: "Text" });
  await field.click();
  // A press on a place that cannot take the focus would normally take it from the field. The
  // position is meant to be inside the layer but beside the input.
  await page.getByRole("dialog", { name: "Pop-up" }).click({ position: { x: 300, y: 200 } });
  await expect.element(field).toHaveFocus();
});
