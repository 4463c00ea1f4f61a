import { describe, expect, it } from "vitest";
import { findRoute, matchPath } from "./matchPath";

describe("matchPath", () => {
  it.each([
    ["/lists", "/lists", { isExact: true }],
    ["/lists/", "/lists", { isExact: true }],
    ["/lists/history", "/lists", { isExact: false, url: "/lists" }],
    ["/listsAndMore", "/lists", null],
    ["/", "/lists", null],
    ["/anything", "/", { isExact: false, url: "/" }],
    ["/people/7", "/people/:id", { params: { id: "7" } }],
    ["/people", "/people/:id", null],
    ["/labels", "/labels/:id?", { params: { id: undefined }, isExact: true }],
    ["/labels/7", "/labels/:id?", { params: { id: "7" }, isExact: true }],
    ["/labels/7/print", "/labels/:id?", { params: { id: "7" }, isExact: false, url: "/labels/7" }],
    ["/a/1/b/2", "/a/:x/b/:y", { params: { x: "1", y: "2" } }],
    ["/people/TGlzdDox%3D%2Fx", "/people/:id", { params: { id: "TGlzdDox=/x" } }],
    ["/people/100%", "/people/:id", { params: { id: "100%" } }],
  ])("%s against %s", (pathname, path, expected) => {
    const match = matchPath(pathname, { path });
    if (expected) expect(match).toMatchObject(expected);
    else expect(match).toBeNull();
  });

  it("takes only the whole path where it is exact", () => {
    expect(matchPath("/lists/history", { path: "/lists", exact: true })).toBeNull();
    expect(matchPath("/lists", { path: "/lists", exact: true })).not.toBeNull();
  });
});

it("finds the first route in list order", () => {
  const routes = [{ path: "/lists", exact: true }, { path: "/lists/:id" }, { path: "/lists/history" }];
  expect(findRoute(routes, "/lists/history")?.route).toBe(routes[1]);
  expect(findRoute(routes, "/people")).toBeNull();
});
