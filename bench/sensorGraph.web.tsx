import { createRoot, type Root } from "react-dom/client";
import { Provider } from "react-redux";
import { createHistory } from "../app/router";
import { Graph } from "../app/sensors/screens/details/graph/Graph";
import { createStore } from "../app/shell/store/createStore";
import { rootReducers } from "../app/shell/store/rootReducers";
import type { Comparison, Way } from "./measure";

/** The number of readings: one an hour for four weeks. */
const POINTS = 28 * 24;
const HOUR = 3600;
const readings = JSON.stringify({
  results: {
    series: [
      { values: Array.from({ length: POINTS }, (_, at) => [1.8e9 + at * HOUR, 4 + 3 * Math.sin(at / 5)]) },
    ],
  },
});

const nothing = () => {};
const rules = [
  { isActive: true, readingType: "TEMPERATURE", behavior: "OUTSIDE", reading: 0, secondReading: 5 },
];

const firstFrame = () =>
  new Promise<void>((resolve) => {
    const look = () =>
      document.querySelector('[role="slider"] path') ? resolve() : requestAnimationFrame(look);
    requestAnimationFrame(look);
  });

function open(): Way {
  const fetchAll = globalThis.fetch;
  let root: Root;
  let arrive: (answer: Response) => void;
  return {
    /** Draws the card, which then waits for the server's readings. */
    async before() {
      const asked = new Promise<void>((resolve) => {
        globalThis.fetch = () =>
          new Promise((answer) => {
            arrive = answer;
            resolve();
          });
      });
      const place = document.body.appendChild(document.createElement("div"));
      place.style.width = "1000px";
      root = createRoot(place);
      const store = createStore(createHistory(), { reducers: rootReducers, onUncaughtError: nothing });
      root.render(
        <Provider store={store}>
          <Graph
            sensorId="sensor"
            readings={[]}
            scenarios={rules}
            simulation={null}
            temperatureScale="FAHRENHEIT"
          />
        </Provider>,
      );
      await asked;
    },
    run() {
      arrive(new Response(readings));
      return firstFrame();
    },
    async result() {
      globalThis.fetch = fetchAll;
      root.unmount();
      document.body.replaceChildren();
    },
  };
}

export const sensorGraph: readonly Comparison[] = [
  {
    path: "four weeks of a sensor, from the answer to its graph",
    goal: { Chromium: 100 },
    prepare: async () => ({ product: open() }),
  },
];
