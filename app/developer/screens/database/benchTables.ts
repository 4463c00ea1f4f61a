import { entity, int, text } from "../../../database/entities/declare";

// Both tests write to a table of this name. It lives as long as a test, and nothing of it is ever sent.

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
