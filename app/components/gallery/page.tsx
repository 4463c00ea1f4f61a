import { launch } from "../../platform/launch";
import { Gallery } from "./Gallery";

// The address may name an example and a theme: #Button/dark
const [example, theme] = decodeURIComponent(location.hash.slice(1)).split("/");

launch("gallery", () => <Gallery initialExample={example} initialTheme={theme} />);
