import { afterEach, expect, it } from "vitest";
import { setTranslationTable, t } from "./translator";

afterEach(() => setTranslationTable("en", {}));

const VIEWS = { one: "1 view", other: "%{count} views" };

it("fills both kinds of placeholder, and leaves one without a value as it is", () => {
  expect(t("%{count} days, {{name}} and %{missing}", { count: 7, name: "Ana" })).toBe(
    "7 days, Ana and %{missing}",
  );
});

it("chooses the plural by the count", () => {
  expect([0, 1, 2].map((count) => t(VIEWS, { count }))).toEqual(["0 views", "1 view", "2 views"]);
});

it("shows the English text where a language lacks one", () => {
  setTranslationTable("es", {
    Cancel: "Cancelar",
    "%{count} views": { one: "1 vista", other: "%{count} vistas" },
  });
  expect(t("Cancel")).toBe("Cancelar");
  expect(t(VIEWS, { count: 3 })).toBe("3 vistas");
  expect(t("Save %{name}", { name: "A" })).toBe("Save A");
});
