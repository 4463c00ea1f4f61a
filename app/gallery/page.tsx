import { Provider } from "react-redux";
import { combineReducers, createStore } from "redux";
import { Toaster } from "../components/Toaster";
import { toasterReducer } from "../core/toaster";
import { launch } from "../platform/launch";
import { Gallery } from "./Gallery";

// The address may name an example and a theme: #Button/dark
const [example, theme] = decodeURIComponent(location.hash.slice(1)).split("/");
const store = createStore(combineReducers({ toaster: toasterReducer }));

launch("gallery", () => (
  <Provider store={store}>
    <Gallery initialExample={example} initialTheme={theme} />
    <Toaster />
  </Provider>
));
