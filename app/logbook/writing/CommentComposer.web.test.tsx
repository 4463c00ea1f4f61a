import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { CAPTURED_PATH } from "../../platform/camera/types";
import { files } from "../../platform/files";
import { pictures } from "../../platform/pictures";
import { isAnythingUnsaved, mayLoseAll } from "../../router";
import { failing } from "../../testing/answers";
import { stopClock } from "../../testing/clock";
import { ana, ben } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { CommentComposer } from "./CommentComposer";

const field = page.getByRole("textbox", { name: "Comment" });
const button = (name: string) => page.getByRole("button", { name, exact: true });
const post = button("Post");
const captured = async () => ((await files.exists(CAPTURED_PATH)) ? await files.list(CAPTURED_PATH) : []);

test("a comment with a photo is posted once, and comes back when it could not be saved", async () => {
  await files.remove(CAPTURED_PATH);
  const screen = drawScreen(<CommentComposer noteId="posted" flagType="NONE" />);
  screen.signIn();
  await expect.element(post).toBeDisabled();
  await field.fill("The door sticks");
  await button("Open camera modal").click();
  await button("Take a photo").click();
  await button("Take Picture").click();
  await button("Save").click();
  await expect.element(button("Show photo")).toBeVisible();
  await expect.element(button("Open camera modal")).not.toBeInTheDocument();

  for (const [error, told] of [
    ["The disk is full", "The comment was not posted."],
    ["NOTE_GONE", "This logbook entry has been removed on a different device."],
  ] as const) {
    screen.answers.addActionToNote = failing(error);
    await post.click();
    await expect.element(page.getByText(told)).toBeVisible();
    await expect.element(field).toHaveValue("The door sticks");
  }
  expect(await captured()).toHaveLength(2);

  delete screen.answers.addActionToNote;
  await post.dblClick();
  await expect.element(field).toHaveValue("");
  await expect.element(button("Show photo")).not.toBeInTheDocument();
  const [path] = await captured();
  expect(screen.writes.slice(2)).toMatchObject([
    {
      name: "addActionToNote",
      input: { noteId: "posted", body: "The door sticks", flagType: "NONE", fileExtension: "jpg" },
    },
  ]);
  expect(path).toBeDefined();
});

test("a photo that is still being made small goes with the flag", async () => {
  const screen = drawScreen(<CommentComposer noteId="small" flagType="NONE" />);
  screen.signIn();
  const shrink = Promise.withResolvers<void>();
  const fit = pictures.fit.bind(pictures);
  vi.spyOn(pictures, "fit").mockImplementation(async (...photo) => {
    await shrink.promise;
    return fit(...photo);
  });
  await button("Open camera modal").click();
  await button("Take a photo").click();
  await button("Take Picture").click();
  await button("Save").click();
  await expect.element(button("Flag")).toBeDisabled();
  shrink.resolve();
  await button("Flag").click();
  await expect
    .poll(() => screen.writes)
    .toMatchObject([{ input: { flagType: "FLAGGED", fileExtension: "jpg" } }]);
});

test("what somebody has begun is seen by nobody else, and waits for them", async () => {
  const screen = drawScreen(<CommentComposer noteId="begun" flagType="FLAGGED" />);
  screen.signIn(ana);
  await field.fill("The door sticks");
  screen.signOut();
  await expect.element(field).not.toBeInTheDocument();
  expect(isAnythingUnsaved()).toBe(true);
  screen.signIn(ben);
  await expect.element(field).toHaveValue("");
  screen.signIn(ana);
  await expect.element(field).toHaveValue("The door sticks");
  // Before a restart, one question is enough.
  const mayRestart = mayLoseAll();
  await button("Discard").click();
  expect(await mayRestart).toBe(true);
  await field.fill("The door sticks");

  stopClock();
  await button("Resolve").click();
  await button("Resolve").click();
  await expect.element(field).toHaveValue("");
  expect(screen.writes).toMatchObject([{ input: { body: "The door sticks", flagType: "RESOLVED" } }]);
});

test("the next comment is begun while one is being saved, and neither is lost when both fail", async () => {
  const screen = drawScreen(<CommentComposer noteId="next" flagType="NONE" />);
  screen.signIn();
  const refusals: (() => void)[] = [];
  screen.answers.addActionToNote = () =>
    new Promise((_resolve, reject) => refusals.push(() => reject(new Error("The disk is full"))));
  await field.fill("The door sticks");
  await post.click();
  await field.fill("I call them");
  await expect.element(post).toBeDisabled();
  refusals[0]?.();
  await expect.element(page.getByText("The comment was not posted.")).toBeVisible();
  await expect.element(field).toHaveValue("I call them");

  await post.click();
  await button("Try again").click();
  await expect.poll(() => refusals).toHaveLength(3);
  refusals[1]?.();
  await expect.element(field).toHaveValue("I call them");
  refusals[2]?.();

  delete screen.answers.addActionToNote;
  await button("Try again").click();
  await expect.poll(() => screen.writes[3]?.input.body).toBe("The door sticks");
  await expect.element(field).toHaveValue("I call them");
});

test("an entry is resolved also while a comment is being saved, and neither is lost when both fail", async () => {
  const time = stopClock();
  const screen = drawScreen(<CommentComposer noteId="both" flagType="FLAGGED" />);
  screen.signIn();
  const saving = Promise.withResolvers<never>();
  screen.answers.addActionToNote = () => saving.promise;
  await field.fill("The door sticks");
  await post.click();
  await button("Resolve").click();
  await expect.poll(() => screen.writes).toHaveLength(2);
  saving.reject(new Error("The disk is full"));
  await expect.element(page.getByText("The changes could not be saved.")).toBeVisible();
  await expect.element(field).toHaveValue("The door sticks");
  // Later it could resolve what somebody has flagged again.
  await expect.element(button("Try again")).not.toBeInTheDocument();

  delete screen.answers.addActionToNote;
  await time.advance(500);
  await button("Resolve").click();
  await expect
    .poll(() => screen.writes.map(({ input }) => [input.body, input.flagType]))
    .toEqual([
      ["The door sticks", "NONE"],
      ["", "RESOLVED"],
      ["The door sticks", "RESOLVED"],
    ]);
});

test("a comment that was not posted is still offered when the same words are posted elsewhere", async () => {
  const screen = drawScreen(
    <>
      <CommentComposer noteId="here" flagType="NONE" />
      <CommentComposer noteId="there" flagType="NONE" />
    </>,
  );
  screen.signIn();
  const saving = Promise.withResolvers<never>();
  screen.answers.addActionToNote = () => saving.promise;
  await field.first().fill("Done");
  await post.first().click();
  await field.first().fill("Thanks");
  saving.reject(new Error("The disk is full"));
  await expect.element(button("Try again")).toBeVisible();

  delete screen.answers.addActionToNote;
  await field.last().fill("Done");
  await post.last().click();
  await expect.element(field.last()).toHaveValue("");
  await button("Try again").click();
  await expect
    .poll(() => screen.writes.map(({ input }) => [input.noteId, input.body]))
    .toEqual([
      ["here", "Done"],
      ["there", "Done"],
      ["here", "Done"],
    ]);
});
