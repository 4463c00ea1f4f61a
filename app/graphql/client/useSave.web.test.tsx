import { useState } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { type PopupProps, usePromisePortal } from "../../components";
import SnackbarManager, { shownSnackbar } from "../../components/snackbar/SnackbarManager";
import { setContextInfo } from "../../core/context";
import { recentEntries } from "../../core/logging";
import { mayLoseAll } from "../../router";
import type { Fields } from "../../testing/answers";
import { deferred } from "../../testing/deferred";
import { fakeNetwork, graphQLServer } from "../../testing/network";
import { ana, ben } from "../../testing/people";
import { drawScreen, type TestScreen } from "../../testing/screen";
import type { StartTimeTempLogQuery_startWorkflow_Mutation as Start } from "../../timeTemperature/screens/start/__generated__/StartTimeTempLogQuery_startWorkflow_Mutation.graphql";
import { startWorkflow } from "../../timeTemperature/screens/start/StartTimeTempLog";
import type { Commit } from "./intention";
import { useSave } from "./useSave";

const network = fakeNetwork();
const write = vi.fn<(text: string, commit: Commit) => Promise<unknown>>();
const ensure = vi.fn<() => Promise<boolean>>();
let screen: TestScreen;

const tell = ({ message }: Error) =>
  message === "refused" ? { withoutRetry: "Refused" } : `Not saved: ${message}`;

const Form = () => {
  const [text, setText] = useState("");
  const { save, isSaving } = useSave((commit) => write(text, commit), {
    event: "TEXT_NOT_SAVED",
    text: tell,
  });
  return (
    <>
      <input aria-label="Text" value={text} onChange={(event) => setText(event.target.value)} />
      <button type="button" disabled={isSaving} onClick={() => void save()}>
        Save
      </button>
    </>
  );
};

const Switches = () => {
  const { save } = useSave((commit, text: string) => write(text, commit), {
    isTap: true,
    about: (text) => text,
    event: "SWITCH_NOT_SAVED",
    text: tell,
  });
  return ["on", "off"].map((value) => (
    <button key={value} type="button" onClick={() => void save(value)}>
      {value}
    </button>
  ));
};

const Deletion = () => {
  const { save, isSaving } = useSave((commit) => write("nothing", commit), {
    ensure,
    event: "NOT_DELETED",
    text: "Not deleted",
  });
  return (
    <button type="button" disabled={isSaving} onClick={() => void save()}>
      Delete
    </button>
  );
};

const Popup = ({ cancel }: PopupProps) => (
  <>
    <Form />
    <button type="button" onClick={cancel}>
      Close
    </button>
  </>
);

const Opener = () => {
  const { showPortal } = usePromisePortal();
  return (
    <button type="button" onClick={() => showPortal(Popup)}>
      Open
    </button>
  );
};

/** A form among the screens, which its own button closes. */
const Renaming = () => {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      {isOpen && <Form />}
      <button type="button" onClick={() => setIsOpen(!isOpen)}>
        {isOpen ? "Close" : "Rename"}
      </button>
    </>
  );
};

const button = (name: string) => page.getByRole("button", { name, exact: true });
const field = page.getByRole("textbox", { name: "Text" });
const written = () => write.mock.calls.map(([text]) => text);

beforeEach(() => {
  write.mockReset();
  write.mockResolvedValue({});
  screen = drawScreen(
    <>
      <Form />
      <Switches />
      <Deletion />
      <Opener />
      <Renaming />
    </>,
  );
  screen.signIn(ana);
});

test("a failure is told and logged, and a second try saves what the form holds by then", async () => {
  const first = deferred();
  write.mockReturnValueOnce(first.promise);
  await field.fill("Tomato");
  await button("Save").click();
  await expect.element(button("Save")).toBeDisabled();
  first.reject(new Error("disk full"));
  await expect.element(page.getByText("Not saved: disk full")).toBeVisible();
  await expect.element(button("Save")).toBeEnabled();
  expect(recentEntries().at(-1)).toMatchObject({ signature: "TEXT_NOT_SAVED", level: "error" });

  await field.fill("Tomato soup");
  await button("Try again").click();
  await expect.element(page.getByText("Not saved: disk full")).not.toBeInTheDocument();
  expect(written()).toEqual(["Tomato", "Tomato soup"]);
});

test("nobody else saves what somebody could not, who still can after signing in again", async () => {
  write.mockRejectedValueOnce(new Error("disk full"));
  await button("Save").click();
  await expect.element(button("Try again")).toBeVisible();
  for (const personId of [null, ben.id]) {
    setContextInfo({ personId });
    await expect.element(page.getByText("Not saved: disk full")).not.toBeInTheDocument();
    SnackbarManager.show("Something else");
  }
  setContextInfo({ personId: ana.id });
  await button("Try again").click();
  await expect.poll(written).toHaveLength(2);
});

test("a refusal that somebody has read doesn't come back with them", async () => {
  write.mockRejectedValueOnce(new Error("refused"));
  await button("Save").click();
  await expect.element(page.getByText("Refused")).toBeVisible();
  for (const personId of [null, ana.id]) setContextInfo({ personId });
  await expect.element(page.getByText("Refused")).not.toBeInTheDocument();
});

test.each(["Open", "Rename"])(
  "a form that is closed takes its failure with it, not a later one: %s",
  async (open) => {
    write.mockRejectedValueOnce(new Error("disk full"));
    await button(open).click();
    await button("Save").last().click();
    await expect.element(button("Try again")).toBeVisible();
    await button("Close").click();
    await expect.element(button("Try again")).not.toBeInTheDocument();

    const saving = deferred();
    write.mockReturnValueOnce(saving.promise);
    await button(open).click();
    await field.last().fill("Tomato");
    await button("Save").last().click();
    await button("Close").click();
    saving.reject(new Error("disk full"));
    await button("Try again").click();
    await expect.poll(written).toEqual(["", "Tomato", "Tomato"]);
  },
);

test("what could not be saved waits behind other messages, until the same is saved or somebody closes it", async () => {
  const tap = async (name: string, fault: string) => {
    write.mockRejectedValueOnce(new Error(fault));
    await button(name).click();
  };
  await tap("on", "first");
  await tap("off", "second");
  await expect.element(page.getByText("Not saved: second")).toBeVisible();
  await button("off").click();
  await expect.element(page.getByText("Not saved: first")).toBeVisible();
  SnackbarManager.show("Copied");
  await expect.element(page.getByText("Not saved: first")).not.toBeInTheDocument();
  SnackbarManager.hide();
  await button("Try again").click();
  await expect.poll(written).toEqual(["on", "off", "off", "on"]);
  await expect.element(button("Try again")).not.toBeInTheDocument();

  await tap("on", "third");
  await button("Dismiss").click();
  SnackbarManager.show("Copied");
  SnackbarManager.hide();
  await expect.element(page.getByText("Not saved: third")).not.toBeInTheDocument();
});

test("before a restart, people are asked about each change that could not be saved", async () => {
  for (const name of ["on", "off"]) {
    write.mockRejectedValueOnce(new Error(name));
    await button(name).click();
    await expect.element(page.getByText(`Not saved: ${name}`)).toBeVisible();
  }
  const mayRestart = mayLoseAll();
  const question = page.getByRole("dialog");
  await expect.element(question.getByText("Not saved: on")).toBeVisible();
  await button("Discard").click();
  await expect.element(question.getByText("Not saved: off")).toBeVisible();
  await button("Cancel").click();
  expect(await mayRestart).toBe(false);
});

test.each(["refused", "LIST_GONE"])(
  "where another try can't help, the message passes by itself: %s",
  async (fault) => {
    write.mockRejectedValueOnce(new Error(fault));
    await button("on").click();
    await expect.element(page.getByText(/^Refused|^This list was deleted/)).toBeVisible();
    expect(shownSnackbar.get()?.duration).toBe(SnackbarManager.LONG);
  },
);

test("two quick presses save once, and each of several taps is saved", async () => {
  write.mockReturnValue(new Promise(() => {}));
  await userEvent.dblClick(button("on"));
  await button("off").click();
  await button("on").click();
  expect(written()).toEqual(["on", "off", "on"]);
  const save = button("Save").element() as HTMLButtonElement;
  const press = () => save.dispatchEvent(new MouseEvent("click", { bubbles: true }));
  [press, press].forEach((one) => one());
  expect(written()).toHaveLength(4);
});

test("whether somebody may save is asked once for two presses, and again at every other try", async () => {
  const login = deferred<boolean>();
  const refuse = async () => {
    SnackbarManager.show("Only managers can delete this.");
    return false;
  };
  const isRefused = async () => {
    await expect.element(page.getByText("Only managers can delete this.")).toBeVisible();
    await expect.element(button("Try again")).not.toBeInTheDocument();
  };
  ensure.mockReturnValueOnce(login.promise).mockImplementationOnce(refuse).mockImplementationOnce(refuse);
  ensure.mockRejectedValueOnce(new Error("disk full")).mockResolvedValueOnce(true);
  await button("Delete").click();
  await button("Delete").click();
  expect(ensure).toHaveBeenCalledTimes(1);
  expect(written()).toEqual([]);
  write.mockRejectedValueOnce(new Error("disk full"));
  login.resolve(true);
  await button("Try again").click();
  await isRefused();
  await button("Delete").click();
  await expect.poll(() => ensure).toHaveBeenCalledTimes(3);
  await isRefused();
  expect(written()).toHaveLength(1);

  // Nobody can tell whether they may.
  await button("Delete").click();
  await expect.element(page.getByText("Not deleted")).toBeVisible();
  await button("Try again").click();
  await expect.poll(written).toHaveLength(2);
});

test("what a form makes at the server has one id until it is there, and the next has another", async () => {
  const ids: unknown[] = [];
  const answer = graphQLServer({
    createWorkflowInstance: ({ input }: { readonly input: Fields }) => {
      ids.push(input.clientMutationId);
      return { workflowInstance: { id: "new" } };
    },
  });
  const variables = { workflowId: "cooling" };
  write.mockImplementation((productId, commit) =>
    commit<Start>({ mutation: startWorkflow, variables: { ...variables, productId }, online: true }),
  );
  network.answer = async (request) => {
    await answer(request);
    throw new TypeError("Failed to fetch");
  };
  await field.fill("Tomato");
  await button("Save").click();
  await expect.element(button("Try again")).toBeVisible();
  network.answer = answer;
  await field.fill("Rice");
  await button("Save").click();
  // It may be there as it was first sent.
  await expect.element(page.getByText(/^Saved, but maybe as it was before/)).toBeVisible();
  await button("Save").click();
  await expect.poll(() => ids).toHaveLength(3);
  expect(ids[1]).toBe(ids[0]);
  expect(ids[2]).not.toBe(ids[0]);
});
