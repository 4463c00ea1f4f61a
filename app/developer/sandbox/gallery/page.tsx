/*
 * Starts the gallery with what the page's hash names, read once at loading.
 */
import { launch } from "../../../platform/launch";
import { entries } from "../entries";
import { Gallery } from "./Gallery";
import { readAddress } from "./readAddress";

const address = readAddress(location.hash, entries);

launch("gallery", () => <Gallery components={entries} {...address} />);
