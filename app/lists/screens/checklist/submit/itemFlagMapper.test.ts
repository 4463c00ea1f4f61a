import { expect, test } from "vitest";
import { type FlagGroup, itemFlagMapper } from "./itemFlagMapper";

const item = (text: string, ...flags: readonly string[]) => ({
  itemTemplate: { text },
  itemResultHasItemFlags: flags.map((id) => ({ itemFlag: { id, name: id } })),
});
const list = (title: string, ...itemResults: readonly object[]) => ({ listTemplate: { title }, itemResults });

test("flagged items stand by flag, those of inner lists with the way to them", () => {
  const groups = new Map<string, FlagGroup>();
  const cooler = list("Cooler", item("Door", "cold"));
  const prep = list("Prep", { ...item("Cooler"), subList: cooler }, item("Knives", "clean"));
  itemFlagMapper(
    list("Opening", { ...item("Prep", "clean"), subList: prep }, item("Fryer", "cold", "clean")),
    groups,
  );
  expect([...groups.values()]).toEqual([
    {
      id: "cold",
      name: "cold",
      items: [
        { title: "Door", description: "Prep | Cooler" },
        { title: "Fryer", description: null },
      ],
    },
    {
      id: "clean",
      name: "clean",
      items: [
        { title: "Knives", description: "Prep" },
        { title: "Prep", description: null },
        { title: "Fryer", description: null },
      ],
    },
  ]);
});
