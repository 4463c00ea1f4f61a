/*
 * Draws the developer screens in a real browser and checks what a person sees and can press. The
 * modules that would reach the database are spied on, and each test gives them its own behaviour,
 * so it decides which results arrive and when. On the way each screen is searched for flaws, first
 * as drawn and then in the dark theme. The first two tests also close the screen and expect the
 * signal of the running work to be aborted.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { darkTheme } from "../../../components";
import { deferred } from "../../../testing/deferred";
import { findFlaws } from "../../../testing/findFlaws";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import Benchmarks from "./Benchmarks";
import Diagnostics from "./Diagnostics";
import * as caches from "./labelCaches";
import * as prunable from "./prunableLists";
import Pruning from "./Pruning";
import { FAILED, type Findings, runChecks } from "./runChecks";
import { startBenchmark } from "./startBenchmark";

// With `spy`, the modules keep their real exports until a test replaces a function, so FAILED
// still has its real value below.
vi.mock("./startBenchmark", { spy: true });
vi.mock("./runChecks", { spy: true });
vi.mock("./labelCaches", { spy: true });
vi.mock("./prunableLists", { spy: true });

const button = (name: string | RegExp) => page.getByRole("button", { name });
/**
 * Gives the texts of all cells as one flat list, row after row.
 */
const cells = () =>
  page
    .getByRole("cell")
    .all()
    .map((cell) => cell.element().textContent);
/**
 * A check without a result has no such image, so the list grows as findings come in.
 */
const checks = () =>
  page
    .getByRole("img", { name: /Passed|Failed/ })
    .all()
    .map((status) => status.element().ariaLabel);
const expectNoFlaws = async ({ place, show }: TestScreen) => {
  expect(await findFlaws(place)).toEqual([]);
  show(darkTheme);
  expect(await findFlaws(place)).toEqual([]);
};

test("diagnostics fill in one by one, and caches of labels are deleted from them", async () => {
  let signal: AbortSignal | undefined;
  let report: (findings: Findings) => void = () => {};
  // Keeps the callback and the signal of the screen and reports nothing by itself. The test can
  // then send findings at its own pace and look at the signal after closing.
  vi.mocked(runChecks).mockImplementation(async (...given) => void ([report, signal] = given));
  const screen = drawScreen(<Diagnostics />);
  await button("Run").click();
  // The check of the token counts as failed until it has passed.
  await expect.poll(checks).toEqual(["Failed"]);
  const labels = [{ id: "soup", productName: "Soup", templateVars: "{}" }];
  // A count of 0 passes, while 2 and FAILED both show "Failed". With the token passed and one
  // label found, that makes the five verdicts expected below.
  report({ itemsWithNoTemplates: 0, missingSublistInstances: 2, outdatedListTemplates: FAILED });
  report({ isTokenOk: true, labelsWithCache: labels });
  await expect.poll(checks).toEqual(["Passed", "Failed", "Failed", "Passed", "Failed"]);
  await expect.element(page.getByText(/could not be made/)).toBeVisible();
  report({
    tableData: [
      { name: "Group", count: 4 },
      { name: "Note", count: null },
    ],
  });
  await expect.poll(cells).toEqual(["Group", "4", "Note", "Not readable"]);
  await expectNoFlaws(screen);

  // The deletion does nothing here, so the row can go from 1 to 0 only because the screen searches
  // for labels again.
  vi.mocked(caches.deleteLabelCaches).mockResolvedValue();
  vi.mocked(caches.findLabelsWithCache).mockResolvedValue([]);
  await button(/^1 DateCode records with cache/).click();
  await expect.element(page.getByRole("dialog").getByText("Soup")).toBeVisible();
  await button("Delete cache").click();
  await expect.element(button(/^0 DateCode records with cache/)).toBeVisible();

  screen.close();
  expect(signal?.aborted).toBe(true);
});

test("a benchmark shows each result as it comes, and ends when somebody leaves", async () => {
  // Stays open until the end, so the benchmark counts as running and the Start button must be
  // gone.
  const running = deferred<void>();
  vi.mocked(startBenchmark).mockImplementation((report) => {
    report({ state: { journalMode: "wal", sqliteVersion: "3.55.0" } });
    // The duration is in milliseconds: 10_000 has to appear as "10.0 s".
    report({ simpleSqliteDefault: { count: 5000, duration: 10_000, iops: 500 } });
    report({ simpleSqliteQuick: { count: 0, duration: 0, iops: 0, error: "The disk is full" } });
    return running.promise;
  });
  const screen = drawScreen(<Benchmarks />);
  await button("Start").click();
  const result = (name: string) => page.getByRole("group", { name });
  await expect.element(result("Simple inserts, Default").getByText("10.0 s")).toBeVisible();
  await expect.element(result("Simple inserts, Quick").getByText("The disk is full")).toBeVisible();
  await expect.element(button("Start")).not.toBeInTheDocument();
  await expectNoFlaws(screen);
  screen.close();
  expect(vi.mocked(startBenchmark).mock.lastCall?.[1].aborted).toBe(true);
  running.resolve();
});

test("the lists that will go are told apart", async () => {
  const list = { title: "Opening", instanceTitle: null, completionTime: 0 };
  // Months count from 0, so 3 is April. The date is made in local time, so the expected text
  // doesn't depend on the time zone of the machine. Dividing by 1000 gives unix seconds.
  const completionTime = new Date(2021, 3, 9, 15, 7).getTime() / 1000;
  vi.mocked(prunable.readPrunableLists).mockResolvedValue([
    { ...list, id: "a", linkId: null, completionTime, isPrimaryList: 1 },
    { ...list, id: "b", linkId: "c", completionTime, instanceTitle: "Monday", isPrimaryList: 0 },
  ]);
  const screen = drawScreen(<Pruning />, { path: "/developer/pruning" });
  await button("View prunable list instances").click();
  const time = "3:07 PM 04/09/21";
  await expect.poll(cells).toEqual(["Opening", "-", time, "Primary", "Opening", "Monday", time, "Sublist"]);
  await expectNoFlaws(screen);
});
