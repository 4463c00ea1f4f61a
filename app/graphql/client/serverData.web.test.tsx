import { beforeEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { syncManual } from "../../state/syncInfo";
import type { Fields } from "../../testing/answers";
import { stopClock } from "../../testing/clock";
import { fakeNetwork, graphQLServer } from "../../testing/network";
import { drawScreen, type TestScreen } from "../../testing/screen";
import processesQuery, {
  type TimeTempLogHistoryContainer_online_Query as ProcessesQuery,
} from "../../timeTemperature/screens/history/__generated__/TimeTempLogHistoryContainer_online_Query.graphql";
import type { testPersonMutation } from "./__generated__/testPersonMutation.graphql";
import type { testPersonQuery } from "./__generated__/testPersonQuery.graphql";
import { getConnectionNodes } from "./connections";
import { commitInBackground } from "./mutations";
import { personQuery, updatePerson } from "./testPerson";
import { usePages } from "./usePages";
import { useQuery } from "./useQuery";
import { useSave } from "./useSave";

// Screens that show what stands at the server, while people change it.

const network = fakeNetwork();
let screen: TestScreen;
let processes: readonly string[];
let lastName: string;
/** Each request to the server: the page that it asked for, or "person". */
let asked: unknown[];
/** All that the list has shown. */
let shown: string[];
let answerPages: (args: Fields) => Fields;

const change = { mutation: updatePerson, variables: { id: "P" }, online: true };

const Person = () => {
  const { data } = useQuery<testPersonQuery>(personQuery, { id: "P" }, { online: true });
  return <h1>{data?.person?.lastName}</h1>;
};

const Screen = () => {
  const { pages, loadMore, renderFooter } = usePages<ProcessesQuery>(
    processesQuery,
    {},
    ({ allWorkflowInstances }) => allWorkflowInstances?.pageInfo,
    { online: true },
  );
  const names = pages.flatMap((one) => getConnectionNodes(one.allWorkflowInstances)).map(({ id }) => id);
  if (shown.at(-1) !== names.join()) shown.push(names.join());
  const { save } = useSave(
    async (commit) => {
      await commit<testPersonMutation>(change);
      await commit<testPersonMutation>({ ...change, variables: { id: "P", firstName: "Ana" } });
    },
    { event: "NOT_SAVED", text: "Not saved" },
  );
  return (
    <>
      <Person />
      <p>{names.join()}</p>
      {renderFooter()}
      <button onClick={loadMore}>More</button>
      <button onClick={() => void save()}>Save</button>
      <button onClick={() => void commitInBackground<testPersonMutation>(change)}>Note</button>
    </>
  );
};

const button = (name: string) => page.getByRole("button", { name, exact: true });
const press = (name: string) => button(name).click();
const shows = (names: string) => expect.element(page.getByText(names, { exact: true })).toBeVisible();

beforeEach(async () => {
  processes = ["a", "b", "c", "d", "e"];
  lastName = "Lima";
  [asked, shown] = [[], []];
  // The server gives two records on each page.
  answerPages = ({ after }) => {
    const start = Number(after ?? 0);
    const edges = processes.slice(start, start + 2).map((id) => ({ node: { id } }));
    return { edges, pageInfo: { hasNextPage: start + 2 < processes.length, endCursor: String(start + 2) } };
  };
  network.answer = graphQLServer({
    person: () => {
      asked.push("person");
      return { id: "P", firstName: "Ana", lastName };
    },
    allWorkflowInstances: (args: Fields) => {
      asked.push(args.after ?? "first");
      return answerPages(args);
    },
    updatePerson: { person: { id: "P", firstName: "Ana" } },
  });
  screen = drawScreen(<Screen />);
  await shows("a,b");
  await press("More");
  await shows("a,b,c,d");
  await shows("Lima");
  asked = [];
});

test("after a save all that shows the server's data is read again, once, and a long list as far as it was", async () => {
  [processes, lastName] = [["new", "a", "b", "c", "e"], "Moss"];
  await press("Save");
  await shows("new,a,b,c");
  await shows("Moss");
  expect(new Set(asked)).toEqual(new Set(["person", "first", "2"]));
  expect(asked).toHaveLength(3);
  // Old and new pages never stand side by side.
  expect(shown).toEqual(["", "a,b", "a,b,c,d", "new,a,b,c"]);
  expect(screen.store.actions.filter(syncManual.match)).toHaveLength(1);
  await press("More");
  await shows("new,a,b,c,e");
});

test("a list of which a part can't be read again stays as it is", async () => {
  processes = ["c"];
  const answer = answerPages;
  answerPages = (args) => {
    if (args.after) throw new Error("Too busy");
    return { ...answer(args), pageInfo: { hasNextPage: true, endCursor: "2" } };
  };
  lastName = "Moss";
  await press("Save");
  await shows("Moss");
  await expect.poll(() => asked).toContain("2");
  [processes, answerPages] = [["c", "e"], answer];
  await press("Save");
  await shows("c,e");
  expect(shown.slice(-2)).toEqual(["a,b,c,d", "c,e"]);
});

test("a next page that nobody has answered comes by itself", async () => {
  const time = stopClock();
  const { answer } = network;
  network.answer = () => new Response("<h1>Bad Gateway</h1>", { status: 502 });
  await press("More");
  await expect.element(page.getByText("This shows as soon as there is a connection.")).toBeVisible();
  network.answer = answer;
  await time.advance(12_000);
  await shows("a,b,c,d,e");
});

test("what the application writes by itself starts nothing", async () => {
  const before = network.requests.length;
  await press("Note");
  await expect.poll(() => network.requests.length).toBe(before + 1);
  await press("Save");
  await expect.poll(() => asked).toHaveLength(3);
  expect(screen.store.actions.filter(syncManual.match)).toHaveLength(1);
});
