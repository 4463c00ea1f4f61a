import { useState } from "react";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { emptyPlace } from "../../testing/place";
import { Button } from "../Button";
import { ResponsiveGrid, getColumns } from "../ResponsiveGrid";
import { SplitRow, SwitchRow } from "./index";

const root = emptyPlace();

test("a disabled row still answers a press, what stands at its right does not", async () => {
  const onRowPress = vi.fn();
  const onPress = vi.fn();
  const row = (isDisabled: boolean) => (
    <SplitRow title="Time zone" isDisabled={isDisabled} onRowPress={onRowPress}>
      <Button onPress={onPress}>Change</Button>
    </SplitRow>
  );
  root.render(row(false));
  await page.getByRole("button", { name: "Change" }).click();
  root.render(row(true));
  await page.getByText("Time zone").click({ force: true });
  await page.getByText("Change").click({ force: true });
  expect(onPress).toHaveBeenCalledOnce();
  expect(onRowPress.mock.calls.length).toBeGreaterThan(0);
});

test("a switch row shows what belongs to it while it is on", async () => {
  const Row = () => {
    const [values, setValues] = useState({ sounds: false });
    return (
      <SwitchRow
        name="sounds"
        title="Sounds"
        value={values.sounds}
        onSwitchChange={(name, value) => setValues({ [name]: value })}
        toggleOnContent={<Button>Volume</Button>}
      />
    );
  };
  root.render(<Row />);
  await page.getByRole("switch", { name: "Sounds" }).click();
  await expect.element(page.getByRole("button", { name: "Volume" })).toBeVisible();
  await page.getByRole("switch", { name: "Sounds" }).click();
  await expect.element(page.getByRole("button", { name: "Volume" })).not.toBeInTheDocument();
});

test("a grid has the columns that its width allows", async () => {
  const breakpoints = { 0: 1, 414: 2, 1024: 3 };
  expect([413, 414, 1024].map((width) => getColumns(breakpoints, width))).toEqual([1, 2, 3]);
  const grid = (width: number) => (
    <div style={{ width, height: 300, display: "flex" }}>
      <ResponsiveGrid
        data={["a", "b", "c"]}
        breakpoints={breakpoints}
        keyExtractor={(item) => item}
        renderItem={(item) => <div>{item}</div>}
      />
    </div>
  );
  const leftOf = (text: string) =>
    page.getByText(text, { exact: true }).element().getBoundingClientRect().left;
  root.render(grid(414));
  await expect.element(page.getByText("b", { exact: true })).toBeVisible();
  expect(leftOf("b") - leftOf("a")).toBe(207);
  expect(leftOf("c")).toBe(leftOf("a"));
  root.render(grid(413));
  await expect.poll(() => leftOf("b")).toBe(leftOf("a"));
});
