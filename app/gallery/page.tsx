import { Provider } from "react-redux";
import { Toaster } from "../components/Toaster";
import { launch } from "../platform/launch";
import { Gallery } from "./Gallery";
import { store } from "./store";

// The address may name an example and a theme: #Button/dark
const [example, theme] = decodeURIComponent(location.hash.slice(1)).split("/");

launch("gallery", () => (
  <Provider store={store}>
    <Gallery initialExample={example} initialTheme={theme} />
    <Toaster />
  </Provider>
));
