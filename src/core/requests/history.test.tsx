// @vitest-environment jsdom
import { fireEvent, render, screen } from '@testing-library/react';
import { useSyncExternalStore } from 'react';
import { Link, type NavigationType, Route, Router, Routes, useParams } from 'react-router';
import { expect, it } from 'vitest';
import { AppHistory } from './index';

const history = new AppHistory(window as never);

function App() {
  const location = useSyncExternalStore(history.listen, () => history.location);
  return (
    <Router navigator={history} location={location} navigationType={history.action as NavigationType}>
      <Routes>
        <Route path="/call/:pin" element={<Call />} />
        <Route path="*" element={<Link to="/call/12?name=a">Join</Link>} />
      </Routes>
    </Router>
  );
}
function Call() {
  return <Link to="..">Leave {useParams().pin}</Link>;
}

it('moves the router, and is moved by its links', async () => {
  render(<App />);
  fireEvent.click(screen.getByRole('link', { name: 'Join' }));
  expect([screen.getByRole('link').textContent, window.location.href]).toEqual([
    'Leave 12',
    'http://localhost:3000/call/12?name=a',
  ]);
  history.go(-1);
  expect(await screen.findByRole('link', { name: 'Join' })).toBeDefined();
});
