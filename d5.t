S
K 1 Down Right Return
K Tab Tab Tab Return
K Escape Escape
frames 30
S
wait 120 no flag IsScreenOpen
k F
frames 60
S
grant Lamp Oil 3
grant Sealed Tea 2
grant Quiet Watch 1
move WeedGate/Posts 0 -100
wait 200 text Listen to the Gate
frames 40
k F
frames 60
seek Down: To the Far Waters
K Return
frames 90
S
K Return
wait 900 flag IsRegionLoading
wait 900 no flag IsRegionLoading
wait 900 no flag IsVesselObjectAttached
frames 90
play parts/dock-here
S
seek Down: The House of the Painter
K Return
frames 30
K Up Down Up
seek Down: Pay in tea
K Return
frames 90
S
K Up Up Down Down Return
frames 60
K 3 Return Up Down Down Return Escape Escape
K V Escape
frames 60
quit
