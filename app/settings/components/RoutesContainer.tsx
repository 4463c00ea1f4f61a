import { type RouteEntry, Routes } from "../../router";

/** Shows the pages below a route that has no page of its own. */
export const RoutesContainer = ({ route }: { readonly route: RouteEntry }) => (
  <Routes routes={route.routes ?? []} />
);
