/*
 * Turns the menu's items into routes and shows the one that matches, or else redirects to the
 * first.
 */
import { Suspense } from "react";
import { Redirect, type RouteEntry, Routes } from "../../router";
import { DEVELOPER_ROOT } from "../../router/paths";
import type { MenuItem } from "../menu";

/**
 * An item with children gets routes for them only, even if it has a component itself. One with
 * neither gets no route.
 */
const getRoutes = (items: readonly MenuItem[]): readonly RouteEntry[] =>
  items.flatMap(({ path, component, children = [] }) =>
    children.length > 0
      ? children.map((child) => ({
          path: `${DEVELOPER_ROOT}/${path}/${child.path}`,
          component: child.component,
        }))
      : component
        ? [{ path: `${DEVELOPER_ROOT}/${path}`, component }]
        : [],
  );

export const DevMenuContent = ({ items }: { readonly items: readonly MenuItem[] }) => {
  const routes = getRoutes(items);
  return (
    <Suspense>
      <Routes routes={routes} fallback={<Redirect to={routes[0]?.path ?? DEVELOPER_ROOT} />} />
    </Suspense>
  );
};
