/*
 * Compares the calendar's first frame with that of a bare list showing the same day. Each side
 * gets a Relay environment filled beforehand, 365 days for the calendar and one for the list. From
 * there `before` mounts an empty root and builds the element tree, `run` renders it and waits
 * until a shift card is in the document, and `result` reads that card and clears the page. The
 * three share `root` and `frame`, so they have to be called in this order.
 */
import type { ReactNode } from "react";
import { createRoot, type Root } from "react-dom/client";
import { FlatList } from "react-native";
import { Provider } from "react-redux";
import { createOperationDescriptor, Environment, Network, RecordSource, Store } from "relay-runtime";
import { fromSeconds } from "../app/core/time";
import { EnvironmentProvider, getCurrentModeInput, useQuery } from "../app/graphql/client";
import { createHistory, Router } from "../app/router";
import { ShiftSummaryCard, ShiftSummaryCardDetails } from "../app/schedule/components/ShiftSummaryCard";
import { formatRawShiftData } from "../app/schedule/model/shifts";
import { EXTERNAL_ROOT_PATH, SCHEDULING_ROUTES } from "../app/schedule/paths";
import query, {
  type CalendarViewContainer_online_Query,
} from "../app/schedule/screens/calendar/__generated__/CalendarViewContainer_online_Query.graphql";
import { getDayVariables } from "../app/schedule/screens/calendar/calendarDay";
import CalendarViewContainer from "../app/schedule/screens/calendar/CalendarViewContainer";
import { createStore } from "../app/shell/store/createStore";
import { rootReducers } from "../app/shell/store/rootReducers";
import type { Comparison, Way } from "./measure";

/**
 * Five start each hour, so 60 people fill the start hours 6 to 17: person 59 starts 17 hours into
 * the day and ends after 23. More people would push shifts past midnight.
 */
const PEOPLE = 60;

const HOUR = 3600;
/** Far ahead, as the calendar asks for more when it shows today. */
const LAST_DAY = fromSeconds(4e9).startOf("day");

/**
 * Taken from the generated query type, so that the compiler checks the made shifts against the
 * fields the query asks for.
 */
type Answer = CalendarViewContainer_online_Query["response"];

/** The shifts of one day: one for each person, five of them starting each hour. */
const shiftsOf = (day: number): Answer["allScheduleShifts"] => ({
  edges: Array.from({ length: PEOPLE }, (_, at) => ({
    node: {
      id: `${day} ${at}`,
      parentId: `${day} ${at}`,
      person: { id: `person ${at}`, firstName: "Ana", lastName: `Ruiz ${at}`, isActive: true },
      role: { id: `role ${at % 5}`, name: `Role ${at % 5}` },
      stations: [{ id: `station ${at % 9}`, name: `Station ${at % 9}` }],
      location: { id: "here", name: "Harborside" },
      startTimestamp: day + (6 + Math.floor(at / 5)) * HOUR,
      endTimestamp: day + (12 + Math.floor(at / 5)) * HOUR,
      isReleased: false,
      isVolume: false,
      currentHours: 32,
      projectedHours: 40,
      publishedTimestamp: day,
      swapRequest: null,
      pickUpRequests: [],
      lastTradeRequest: null,
      lastTradeRequestStatus: null,
    },
  })),
});

/**
 * Fills Relay's store as if somebody had looked at each of the last days. The server never answers, so that the first
 * frame shows what is stored.
 */
function rememberDays(count: number): Environment {
  const environment = new Environment({
    network: Network.create(() => new Promise(() => {})),
    store: new Store(new RecordSource()),
  });
  // Counts back from `LAST_DAY` itself: a count of 1 stores just the day shown, and 365 adds the
  // 364 days before it.
  for (let back = 0; back < count; back++) {
    const day = LAST_DAY.subtract(back, "day").unix();
    // Relay keeps a root field under its arguments, so a screen finds a stored day only if it asks
    // with the same values.
    const variables = { mode: getCurrentModeInput(), ...getDayVariables(day) };
    const operation = createOperationDescriptor(query, variables);
    // Keeps the day's records from Relay's garbage collection, which may drop what no retained
    // operation refers to. The handle for releasing is not kept, so the days stay as long as the
    // environment.
    environment.retain(operation);
    const answer: Answer = {
      allScheduleShifts: shiftsOf(day),
      allScheduleDays: { edges: [{ node: { dayTimestamp: day } }] },
    };
    // Writes the answer into the store as a response would, without using the network.
    environment.commitPayload(operation, answer);
  }
  return environment;
}

/**
 * Tells a shift card from other buttons by the en dash between spaces in its text. Gives the first
 * one in document order, or undefined while there is none.
 */
const findCard = () =>
  Array.from(document.querySelectorAll('[role="button"]')).find(({ textContent }) => / – /.test(textContent));

/**
 * Looks once per animation frame and resolves only when a card is found, so the wait covers
 * however many frames the screen needs.
 */
const firstFrame = () =>
  new Promise<void>((resolve) => {
    const look = () => (findCard() ? resolve() : requestAnimationFrame(look));
    requestAnimationFrame(look);
  });

const nothing = () => {};

/** The baseline: only the list of the day's shifts, without the calendar around it. */
const PlainList = () => {
  // Asks for the day that the calendar gets through its address, so both sides show the same
  // shifts.
  const { data } = useQuery<CalendarViewContainer_online_Query>(query, getDayVariables(LAST_DAY.unix()));
  return (
    <FlatList
      data={formatRawShiftData(data?.allScheduleShifts, null)}
      renderItem={({ item }) => (
        <ShiftSummaryCard
          shift={item}
          assignee={`${item.person?.firstName} ${item.person?.lastName}`}
          detailsToShow={{
            [ShiftSummaryCardDetails.Assignee]: true,
            [ShiftSummaryCardDetails.Role]: true,
            [ShiftSummaryCardDetails.Stations]: true,
          }}
          onPress={nothing}
        />
      )}
    />
  );
};

/**
 * The environment is filled once and shared by all rounds, while `before` makes a new root,
 * history and store for each.
 */
function open(screen: ReactNode, environment: Environment): Way {
  let root: Root;
  let frame: ReactNode;
  return {
    async before() {
      const place = document.body.appendChild(document.createElement("div"));
      // FlatList decides by the height of its viewport which rows to render, so both screens get
      // the same fixed one.
      place.style.cssText = "display: flex; height: 800px";
      root = createRoot(place);
      const history = createHistory();
      // The history has to stand at the calendar's address before the router first renders with
      // it.
      history.startAt(`${EXTERNAL_ROOT_PATH}${SCHEDULING_ROUTES.CALENDAR}?dayTimestamp=${LAST_DAY.unix()}`);
      const store = createStore(history, { reducers: rootReducers, onUncaughtError: nothing });
      // This only creates elements, and no component runs until `render`. All three names lead to
      // the same environment, so the stored days are found through each.
      frame = (
        <Provider store={store}>
          <Router history={history}>
            <EnvironmentProvider
              environment={{ local: environment, online: environment, schedule: environment }}
            >
              {screen}
            </EnvironmentProvider>
          </Router>
        </Provider>
      );
    },
    run() {
      // React may render after this call has returned, so the run ends with the card in the
      // document and not here.
      root.render(frame);
      return firstFrame();
    },
    async result() {
      // Read before unmounting, which takes the card away.
      const first = findCard()?.textContent;
      root.unmount();
      // A card left behind would let the next round's `firstFrame` resolve at once.
      document.body.replaceChildren();
      return first;
    },
  };
}

export const calendar: readonly Comparison[] = [
  {
    path: "the calendar after a year, beside a list of its day",
    goal: { Chromium: 1.5 },
    // Both stores are filled here, ahead of the runs: 365 days of 60 shifts are 21,900 for the
    // calendar, against 60 for the list.
    prepare: async () => ({
      product: open(<CalendarViewContainer />, rememberDays(365)),
      baseline: open(<PlainList />, rememberDays(1)),
    }),
  },
];
