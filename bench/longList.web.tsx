import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { createRoot, type Root } from "react-dom/client";
import { Provider } from "react-redux";
import { deviceAuthReducer } from "../app/state/auth/deviceAuth";
import { SyncQueueModal } from "../app/sync/components/SyncQueueModal";
import { fileDownloadReducer } from "../app/sync/state/fileDownload";
import { addFilesToQueue, fileUploadReducer } from "../app/sync/state/fileUpload";
import { SyncType } from "../app/sync/state/syncQueue";
import type { Comparison, Way } from "./measure";

const ROW = '[role="listitem"]';

const nothing = () => {};

const firstFrame = () =>
  new Promise<void>((resolve) => {
    const look = () => (document.querySelector(ROW) ? resolve() : requestAnimationFrame(look));
    requestAnimationFrame(look);
  });

/** Opens the list of waiting files, the longest list in the application. */
function open(rows: number): Way {
  const store = configureStore({
    reducer: combineReducers({
      deviceAuth: deviceAuthReducer,
      fileDownload: fileDownloadReducer,
      fileUpload: fileUploadReducer,
    }),
    middleware: (defaults) => defaults({ serializableCheck: false, immutableCheck: false }),
  });
  store.dispatch(
    addFilesToQueue(
      Array.from({ length: rows }, (_, at) => ({
        id: `photo ${at}`,
        fileExtension: "pdf",
        createTime: 1.7e9 + at,
      })),
    ),
  );
  let root: Root;
  return {
    async before() {
      const place = document.body.appendChild(document.createElement("div"));
      place.style.cssText = "display: flex; height: 800px";
      root = createRoot(place);
    },
    run() {
      root.render(
        <Provider store={store}>
          <SyncQueueModal
            type={SyncType.FilesUp}
            open
            requestClose={nothing}
            cancel={nothing}
            complete={nothing}
          />
        </Provider>,
      );
      return firstFrame();
    },
    async result() {
      const first = document.querySelector(ROW)?.textContent;
      root.unmount();
      document.body.replaceChildren();
      return first;
    },
  };
}

export const longList: readonly Comparison[] = [
  {
    path: "a list of 10,000 rows, beside one of 100",
    goal: { Chromium: 1.2 },
    prepare: async () => ({ product: open(10_000), baseline: open(100) }),
  },
];
