import { entity, int, text } from "../../../database/entities/declare";

// Both tests use a table of this name. It exists only during a test, and is never sent.

export const BenchTest = entity("BenchTest", {
  checkIfExists: true,
  columns: { id: text(), content: text(), createTime: int(), updateTime: int() },
});

export const CONTENTS = Array.from("ABCDEFGHIJKLMNOP", (letter) => `content${letter}`);

export const WideBenchTest = entity("BenchTest", {
  columns: {
    id: text(),
    ...Object.fromEntries(CONTENTS.map((name) => [name, text()])),
    createTime: int(),
    updateTime: int(),
  },
});
