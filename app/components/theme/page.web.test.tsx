import { ScrollView, Text } from "react-native";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { emptyPlace } from "../../testing/place";
import "./page.css";

const root = emptyPlace();

test("a list has a shade on its lower edge while more follows, which changes nothing else", async () => {
  root.render(
    <ScrollView role="list" style={{ height: 100 }}>
      <Text style={{ height: 300 }}>Milk</Text>
    </ScrollView>,
  );
  const list = await page.getByRole("list").findElement();
  const hasShade = () => getComputedStyle(list, "::after").position === "sticky";
  await expect.poll(hasShade).toBe(true);
  expect(list.scrollHeight).toBe(300);
  list.scrollTop = 200;
  await expect.poll(hasShade).toBe(false);
});
