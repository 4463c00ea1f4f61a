import { DatabaseSync } from "node:sqlite";
import { expect, test } from "vitest";
import { contains, sql } from "./sql";

const database = new DatabaseSync(":memory:");
const finds = (text: string, search: string): boolean => {
  const condition = contains(sql`${text}`, search);
  return database.prepare(`SELECT ${condition.text} AS found`).get(...condition.values)?.found === 1;
};

test.each([
  ["Altes Öl", "öl"],
  ["crème brûlée", "BRÛL"],
  ["ЩИ", "щи"],
  ["Straße", "straße"],
  ["100 % [new]? * a^b-c", "% [NEW]? * A^b-"],
  ["Torn gasket", " gasket "],
  ["Crème  fraîche", "creme fraiche"],
  ["Creme fraiche", "crème  fraîche"],
  ["Chef’s pie", "chef's"],
  ["Nguyễn", "NGUYEN"],
  ["Đặng Thị Hương", "dang thi huong"],
  ["ŁUKASZ", "lukasz"],
  ["Søren", "soren"],
  ["Soren", "SØREN"],
  ["Yıldız", "YILDIZ"],
  ["Țuică", "tuica"],
  ["Țuică", "țuică"],
  ["Ёлка", "елка"],
  ["rinse; dry", "e;"],
  ["anything", ""],
])('"%s" is found with "%s"', (text, search) => expect(finds(text, search)).toBe(true));

test.each([
  ["Oel", "öl"],
  ["Crème de la crème", "crème crème"],
  ["new menu", "n*u"],
  ["new menu", "n?w"],
  ["new menu", "[n]"],
  ["new menu", "_"],
])('"%s" is not found with "%s"', (text, search) => expect(finds(text, search)).toBe(false));

test("each Latin letter is found, as in lists", () => {
  const letters = Array.from({ length: 0x1f00 }, (_, code) => String.fromCharCode(code));
  const latin = letters.filter((letter) => /\p{Script=Latin}/u.test(letter));
  expect(latin.filter((letter) => !finds(letter, letter))).toEqual([]);
});
