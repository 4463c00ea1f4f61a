/*
 * Checks which of its faces QueryState shows for each mix of data, loading, error and connection.
 * `show` draws the same query twice, as a block and inline, so each expectation counts two
 * matches. The table covers the states that show a text, and the last test covers the loader and
 * the retry button.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { emptyPlace } from "../../testing/place";
import { QueryState } from "./QueryState";
import type { Query } from "./useQuery";

const retry = vi.fn();
const root = emptyPlace();

type Flag = "mustBeNew" | "needsConnection";
const show = (query: Partial<Query<object>>, rows?: readonly string[] | null, flag?: Flag) => {
  // Leaving `rows` out means that the query has never answered. Null or an empty list means that
  // it has answered, but without a record or rows, and only then may the "empty" text appear.
  const data = rows === undefined ? null : {};
  const states = (inline: boolean) => (
    <div>
      <QueryState
        query={{ data, loading: false, error: null, offline: false, retry, ...query }}
        data={rows}
        empty="Nobody works here"
        failed="The people could not be read"
        offline="People are read from the server."
        inline={inline}
        {...(flag && { [flag]: true })}
      >
        {(names) => names.join()}
      </QueryState>
    </div>
  );
  root.render(
    <>
      {states(false)}
      {states(true)}
    </>,
  );
};
const error = new Error("disk I/O error");

// The flags change the outcome of the same query: after an error, "Ana" stays on screen, but "75%"
// with `mustBeNew` gives way to the failure text. An empty list with an error also shows the
// failure, because an old empty answer no longer proves that there is nothing.
test.each<[string, Parameters<typeof show>, string]>([
  ["rows", [{}, ["Ana", "Ben"]], "Ana,Ben"],
  ["rows that are read again", [{ loading: true }, ["Ana"]], "Ana"],
  ["rows that could not be read again", [{ error }, ["Ana"]], "Ana"],
  ["figures that are read again", [{ loading: true }, ["75%"], "mustBeNew"], "75%"],
  ["figures that could not be read again", [{ error }, ["75%"], "mustBeNew"], "The people could not be read"],
  ["no rows", [{}, []], "Nobody works here"],
  ["no rows, read again", [{ loading: true }, []], "Nobody works here"],
  ["no record", [{}, null], "Nobody works here"],
  ["an answer without what was asked for", [{ error }, null], "The people could not be read"],
  ["no rows before, and a failure now", [{ error }, []], "The people could not be read"],
  ["no answer", [{ error }], "The people could not be read"],
  ["no connection", [{ error, offline: true }], "People are read from the server."],
  [
    "no connection, before the request has failed",
    [{ loading: true, offline: true }],
    "People are read from the server.",
  ],
  ["rows from before the connection was lost", [{ offline: true }, ["Ana"]], "Ana"],
  [
    "rows that are no use then",
    [{ offline: true }, ["Ana"], "needsConnection"],
    "People are read from the server.",
  ],
])("%s", async (_name, given, text) => {
  show(...given);
  await expect.element(page.getByText(text, { exact: true })).toHaveLength(2);
});

test("what has not been asked yet is not nothing, and a failed query can be asked again", async () => {
  // Neither loading nor failed, and still the loader: with no data and no error, QueryState treats
  // the answer as yet to come.
  show({});
  await expect.element(page.getByRole("status", { name: "Loading" })).toHaveLength(2);
  show({ error });
  await page.getByRole("button", { name: "Retry" }).first().click();
  // The mock is shared by the whole file and not reset, so this count relies on no other test
  // pressing the button.
  expect(retry).toHaveBeenCalledOnce();
});
