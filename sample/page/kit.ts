/*
 * Configures the settings, then loads the kit and renders what drawKit returns for the page's
 * query string.
 */
import { configureSettings } from '@kovani/platform/settings';
import { createRoot } from 'react-dom/client';
import textFont from '../../assets/fonts/Averta-Regular.ttf?url';
import { serverUrls } from '../service/servers';
import '../../assets/fonts/fonts.css';

// Has to stay above the dynamic import, because a static import of the kit would run before it.
configureSettings({ ...serverUrls(window.sampleService), textFont });

// The kit reads its settings while it loads.
const { drawKit } = await import('../kit');
const place = document.getElementById('kit');
if (place) createRoot(place).render(await drawKit(new URLSearchParams(window.location.search)));
