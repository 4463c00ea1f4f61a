import { type RouteEntry, Routes } from "../../router";

/** Several pages of one topic. */
export const RoutesContainer = ({ route }: { readonly route: RouteEntry }) => (
  <Routes routes={route.routes ?? []} />
);
