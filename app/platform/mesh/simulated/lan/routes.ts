import type { Node } from '../node';
import type { SceneConfig } from './sceneConfig';
import { upgradeRoutes } from './upgrade';

/** Gives the body of the answer; nothing stands for an error status. The gateway is saved afterwards. */
type Route = (gateway: Node, body: unknown) => unknown;

function takeConfig(gateway: Node, body: unknown) {
  try {
    const config: SceneConfig = JSON.parse((body as { config: string }).config);
    const { schedule = [], advancedScene = [] } = config;
    const isWhole =
      schedule.every(({ date }) => Array.isArray(date)) && advancedScene.every(({ actions }) => Array.isArray(actions));
    if (isWhole) gateway.sceneConfig = config;
    return { success: isWhole };
  } catch {
    return { success: false };
  }
}

/** What a platform gateway serves, by method, port and path. */
export const routes: Record<string, Route> = {
  'GET 9090/scene/config': ({ sceneConfig = {} }) => ({ result: sceneConfig }),
  'POST 9090/scene/config': takeConfig,
  ...upgradeRoutes,
};
