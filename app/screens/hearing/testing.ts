import { Screen } from '../../core/screen/Screen';
import type { HomePage, HomePageState } from './HomePage';

class TestPage extends Screen<undefined, HomePageState> {
  state: HomePageState = { isJoined: false, progress: 0 };
}

let open: HomePage | undefined;
afterEach(() => open?.end());

/** A home page that has only some parts; it ends with the test. */
export function openPage(...parts: ((home: HomePage) => void)[]): HomePage {
  const page = new TestPage(undefined, {} as HomePage['navigation']);
  for (const part of parts) part(page);
  open = page;
  return page;
}
