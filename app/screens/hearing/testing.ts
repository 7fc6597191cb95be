import { Screen } from '../../core/screen/Screen';
import type { HomePage, HomePageState } from './HomePage';

class TestPage extends Screen<undefined, HomePageState> {
  state: HomePageState = { isJoined: false, progress: 0 };
}

const opened: HomePage[] = [];
afterEach(() => {
  for (const page of opened.splice(0)) page.end();
});

/** A home page that has only some parts; it ends with the test. */
export function openPage(...parts: ((home: HomePage) => void)[]): HomePage {
  const page = new TestPage(undefined, {} as HomePage['navigation']);
  for (const part of parts) part(page);
  opened.push(page);
  return page;
}
